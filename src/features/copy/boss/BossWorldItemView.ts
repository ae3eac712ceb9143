import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import type { BossTemplateInfo } from '../../../data/templates/BossTemplateList'
import { showBoss } from '../../../ui/common/showBoss'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { writeNextReturn } from './refreshTimes'

const FLAGS = ['', 'Tip3', 'Tip9', 'Tip4', 'Tip8', 'Tip5', 'Tip6', 'Tip7']
const BADGES: Readonly<Record<number, number>> = {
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
const IS_THERE = 1

/** A boss of the world: his stage, and whether he is there or when he comes. */
export class BossWorldItemView extends QVNode {
  constructor(private readonly boss: BossTemplateInfo) {
    super('bossWorldItemView.ExportJson')
    this.showPicture('bg', 'outPic/ui_bossItemBg.png')
    const monster = showBoss(this, 'characterLayer', boss.monsterId, { scale: 0.9 })
    const stage = getStageByLevel(monster?.level ?? 0)
    this.setTexts({ levelLabel: stage, nameLabel: monster?.name })
    this.find('levelBg', QVSprite).setFrame(`icon/ui_bossLevelBg${BADGES[stage] ?? HIGHEST_BADGE}.png`)
    for (const [i, name] of ['tipImg1', 'tipImg2', 'tipImg3'].entries()) {
      const flag = FLAGS[boss.flagShow[i] ?? 0]
      this.reveal(Boolean(flag), name)
      if (flag) this.find(name, QVSprite).setFrame(`flag/ui_boss${flag}.png`)
    }
    this.update()
  }

  /** Of whom nobody has heard is there. Other states say nothing. */
  update() {
    const state = gameData.bossItemList.getBossInfo(this.boss.monsterId)?.fleshState ?? IS_THERE
    if (state !== IS_THERE && state !== 0) return
    const isThere = state === IS_THERE
    this.reveal(!isThere, 'hasChallengeFlag')
    this.setTexts({
      tipsLabel: isThere
        ? [getText('BossWorldPanel.text4'), ColorType.green]
        : [writeNextReturn('BossWorldPanel.text2'), ColorType.system],
    })
  }
}

/** One for each ten levels; between them it is a fraction. */
export function getStageByLevel(level: number) {
  return level / 10 - 1
}
