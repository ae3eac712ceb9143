import { gameData } from '../../../core/roots'
import type { CopyResult } from '../copyResults'

/** The texts of a result, and what the player has won in addition to the items. */
export interface ResultSummary {
  text?: string
  /** Shown to the right of the text. */
  note?: string
  copper?: number
  /** The contribution to the club. */
  contribution?: number
}

const REWARD_CAPTION = '获得挑战奖励：'

/** Says in words what the player has won. The meaning of `stage` and `value` depends on the copy. */
export function describeResult(copyId: number, { stage, value }: CopyResult): ResultSummary {
  const copies = gameData.allTemplates.copyTemplateList
  if (copies.clubExpeditionCopyList.includes(copyId)) {
    return { text: REWARD_CAPTION, note: `对BOSS造成${formatDamageShare(value)}%伤害`, contribution: stage }
  }
  switch (copyId) {
    case copies.LUANDOU2_COPYID:
      return { text: `恭喜你获得第${stage}名;（仙位越高奖励越好）`, copper: value }
    case copies.DALUANDOU_COPYID:
      return { text: `你所在阵营获得第${value}名;个人积分排名第${stage}名` }
    case copies.JIAZUWAR_COPYID:
      return { text: value === 1 ? '恭喜你获得100%优胜奖' : '很遗憾仅获得50%鼓励奖' }
    default:
      return { text: REWARD_CAPTION, copper: value }
  }
}

const WAR_OF_GODS_LAYERS: Readonly<Record<number, string>> = { 2: '人', 3: '地', 4: '天' }
const TOP_THREE_TITLES = ['霸主', '亚军', '季军']

/** The player's place in his layer of the war of gods. The first three places have titles. */
export function describeWarOfGodsRank({ stage, value: rank }: CopyResult) {
  const layerName = WAR_OF_GODS_LAYERS[stage]
  const layer = layerName ? `【武神层·${layerName}】` : '武神争霸'
  const title = TOP_THREE_TITLES[rank - 1]
  return title ? `你在本次活动中成为${layer}${title}` : `挑战胜利新排名：第${rank}名`
}

/** Turns hundredths of a percent into a percentage with one decimal. */
function formatDamageShare(share: number) {
  return (Math.floor(share / 10) / 10).toFixed(1)
}
