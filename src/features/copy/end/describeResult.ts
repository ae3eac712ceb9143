import { gameData } from '../../../core/roots'
import type { CopyResult } from '../copyResults'

export interface Verdict {
  text?: string
  note?: string
  /** What it gave besides its gains. */
  copper?: number
  contribution?: number
}

const GAINS = '获得挑战奖励：'

/** What the first two fields of a result say, copy by copy. */
export function describeResult(copyId: number, { stage, value }: CopyResult): Verdict {
  const copies = gameData.allTemplates.copyTemplateList
  if (copies.clubExpeditionCopyList.includes(copyId)) {
    return { text: GAINS, note: `对BOSS造成${writeShare(value)}%伤害`, contribution: stage }
  }
  switch (copyId) {
    case copies.LUANDOU2_COPYID:
      return { text: `恭喜你获得第${stage}名;（仙位越高奖励越好）`, copper: value }
    case copies.DALUANDOU_COPYID:
      return { text: `你所在阵营获得第${value}名;个人积分排名第${stage}名` }
    case copies.JIAZUWAR_COPYID:
      return { text: value === 1 ? '恭喜你获得100%优胜奖' : '很遗憾仅获得50%鼓励奖' }
    default:
      return { text: GAINS, copper: value }
  }
}

const LAYERS: Readonly<Record<number, string>> = { 2: '人', 3: '地', 4: '天' }
const HONOURS = ['霸主', '亚军', '季军']

/** In the war of gods: the layer, and the place there. */
export function describeGodRank({ stage, value: rank }: CopyResult) {
  const layer = LAYERS[stage] ? `【武神层·${LAYERS[stage]}】` : '武神争霸'
  const honour = HONOURS[rank - 1]
  return honour ? `你在本次活动中成为${layer}${honour}` : `挑战胜利新排名：第${rank}名`
}

/** Comes in hundredths of a per cent, and is read with one decimal. */
function writeShare(share: number) {
  return (Math.floor(share / 10) / 10).toFixed(1)
}
