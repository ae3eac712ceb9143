import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import type { BossTemplateInfo } from '../../../data/templates/BossTemplateList'
import { showBoss } from '../../../ui/common/showBoss'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { formatNextRespawn } from './refreshTimes'

const FLAG_PICTURES = ['', 'Tip3', 'Tip9', 'Tip4', 'Tip8', 'Tip5', 'Tip6', 'Tip7']
const BADGE_BY_STAGE: Readonly<Record<number, number>> = {
  3: 1,
  4: 1,
  5: 2,
  6: 2,
  7: 3,
  8: 3,
  9: 4,
  10: 4,
  11: 5,
  12: 5,
}
const HIGHEST_BADGE = 6
const ALIVE = 1

/** The card of a world boss: its stage, and whether it is alive or when it respawns. */
export class BossWorldItemView extends QVNode {
  constructor(private readonly boss: BossTemplateInfo) {
    super('bossWorldItemView.ExportJson')
    this.showPicture('bg', 'outPic/ui_bossItemBg.png')
    const monster = showBoss(this, 'characterLayer', boss.monsterId, { scale: 0.9 })
    const stage = getStageByLevel(monster?.level ?? 0)
    this.setTexts({ levelLabel: stage, nameLabel: monster?.name })
    this.find('levelBg', QVSprite).setFrame(
      `icon/ui_bossLevelBg${BADGE_BY_STAGE[stage] ?? HIGHEST_BADGE}.png`,
    )
    for (const [i, name] of ['tipImg1', 'tipImg2', 'tipImg3'].entries()) {
      const flag = FLAG_PICTURES[boss.flagShow[i] ?? 0]
      this.reveal(Boolean(flag), name)
      if (flag) this.find(name, QVSprite).setFrame(`flag/ui_boss${flag}.png`)
    }
    this.update()
  }

  /** A boss of unknown state counts as alive. States other than alive (1) and dead (0) change nothing. */
  update() {
    const state = gameData.bossItemList.getBossInfo(this.boss.monsterId)?.fleshState ?? ALIVE
    if (state !== ALIVE && state !== 0) return
    const isAlive = state === ALIVE
    this.reveal(!isAlive, 'hasChallengeFlag')
    this.setTexts({
      tipsLabel: isAlive
        ? [getText('BossWorldPanel.text4'), ColorType.green]
        : [formatNextRespawn('BossWorldPanel.text2'), ColorType.system],
    })
  }
}

/** One stage for every ten levels, not rounded. */
export function getStageByLevel(level: number) {
  return level / 10 - 1
}
