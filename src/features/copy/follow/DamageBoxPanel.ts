import { facade, gameData } from '../../../core/roots'
import type { RankAwardTemplateInfo } from '../../../data/templates/RankAwardTemplateList'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { lightBox } from '../../../ui/common/light'
import { onClick } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showAwards } from '../../../ui/common/showAwards'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { getOwnRank } from '../../player/getOwnRank'

const TEN_THOUSAND = 10000
const TAKEN = 'flag/ui_acceptedFlag.png'
/** The seal is larger than a box. */
const TAKEN_SCALE = 0.5

interface DamageBoxes {
  /** Of the rank awards that are opened here. */
  awardType: number
  help: number
  /** The frame of a box, and how large it is. */
  box: string
  scale: number
  /** Behind the damage, in the title of what is in a box. */
  title: string
  claim: (awardId: number) => unknown
}

/** A boss whom many fight, where the own damage opens boxes. */
export abstract class DamageBoxPanel extends FollowPanel {
  private readonly boxes: RowList<RankAwardTemplateInfo, DamageBoxRow>

  constructor(title: string, options: DamageBoxes) {
    super('clubBossCopyFollowPanel.ExportJson')
    this.setTexts({ bossName: title, tipsLabel: '累计伤害领取宝箱奖励' })
    this.reveal(false, 'timeLayer')
    this.onPress({
      infoBtn: () => facade.tipsManager.showStringTip(facade.descriptTable.getDescript(options.help)),
    })
    const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(options.awardType) ?? []
    this.boxes = new RowList(this, 'listView', {
      make: (row: RankAwardTemplateInfo) => new DamageBoxRow(row, options),
      id: ({ id }) => id,
    })
    // Of the rank that the player has as he comes.
    this.boxes.show(rows.filter(({ stage }) => stage === getOwnRank()))
  }

  protected showDamage(damage: number, isTaken: (award: RankAwardTemplateInfo) => boolean) {
    for (const row of this.boxes.getRows()) row.setData(damage, isTaken(row.award))
  }
}

/** A box, and how much of its damage is done. */
class DamageBoxRow extends QVNode {
  private readonly threshold: number
  private state: 'closed' | 'ready' | 'taken' = 'closed'

  constructor(
    readonly award: RankAwardTemplateInfo,
    private readonly options: DamageBoxes,
  ) {
    super('clubBossFollowItem.ExportJson')
    this.threshold = award.exCondition[0] ?? 0
    onClick(this.find('boxIcon', QVSprite), this.open, this, true)
    this.setData(0, false)
  }

  setData(damage: number, isTaken: boolean) {
    const { options, threshold } = this
    const isReached = damage >= threshold && threshold > 0
    this.state = isTaken && isReached ? 'taken' : isReached ? 'ready' : 'closed'
    const isOpened = this.state === 'taken'
    this.setTexts({ speedLabel: `${toWan(damage)}/${toWan(threshold)} 万` })
    const percent = threshold > 0 ? Math.floor((damage / threshold) * 100) : 0
    this.find('countBar', QVProgressBar).setPercent(Math.min(100, Math.max(0, percent)))
    const box = this.find('boxIcon', QVSprite)
    box.setFrame(isOpened ? TAKEN : options.box)
    box.setScale(isOpened ? TAKEN_SCALE : options.scale)
    lightBox(this, 'boxIcon', this.state === 'ready')
  }

  private open() {
    const { award, options, state } = this
    if (state === 'taken') return
    showAwards(this, {
      title: `${toWan(this.threshold)}${options.title}`,
      awards: award.awardList as [number, number][],
      canClaim: state === 'ready',
      claim: () =>
        sendOnce(this, {
          what: `damage ${award.id}`,
          send: () => options.claim(award.id),
        }),
    })
  }
}

const toWan = (damage: number) => Math.floor(damage / TEN_THOUSAND)
