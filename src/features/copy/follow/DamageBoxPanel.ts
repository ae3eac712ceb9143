import { facade, gameData } from '../../../core/roots'
import type { RankAwardTemplateInfo } from '../../../data/templates/RankAwardTemplateList'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { lightBox } from '../../../ui/common/light'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showAwards } from '../../../ui/common/showAwards'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { getOwnRank } from '../../player/getOwnRank'

const TEN_THOUSAND = 10000
const TAKEN_STAMP = 'flag/ui_acceptedFlag.png'
/** The stamp's picture is larger than that of a box. */
const TAKEN_STAMP_SCALE = 0.5

interface DamageBoxOptions {
  /** The type of the boxes in the table of rank awards. */
  awardType: number
  helpTextId: number
  /** The sprite frame of an unopened box. */
  boxFrame: string
  boxScale: number
  /** Follows the damage in the title of a box's contents. */
  titleSuffix: string
  claim: (awardId: number) => unknown
}

/** Shown in a fight of many players against one boss: each player's own damage unlocks boxes. */
export abstract class DamageBoxPanel extends FollowPanel {
  private readonly boxes: RowList<RankAwardTemplateInfo, DamageBoxRow>

  constructor(title: string, options: DamageBoxOptions) {
    super('clubBossCopyFollowPanel.ExportJson')
    this.setTexts({ bossName: title, tipsLabel: '累计伤害领取宝箱奖励' })
    this.reveal(false, 'timeLayer')
    this.onPress({
      infoBtn: () => facade.tipsManager.showStringTip(facade.descriptTable.getDescript(options.helpTextId)),
    })
    const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(options.awardType) ?? []
    this.boxes = new RowList(this, 'listView', {
      make: (row: RankAwardTemplateInfo) => new DamageBoxRow(row, options),
      id: ({ id }) => id,
    })
    // The boxes depend on the immortal rank that the player has on entering.
    this.boxes.show(rows.filter(({ stage }) => stage === getOwnRank()))
  }

  protected showDamage(damage: number, isTaken: (award: RankAwardTemplateInfo) => boolean) {
    for (const row of this.boxes.getRows()) row.setData(damage, isTaken(row.award))
  }
}

/** A box, with the player's progress towards the damage that unlocks it. */
class DamageBoxRow extends QVNode {
  private readonly threshold: number
  private state: 'unearned' | 'ready' | 'claimed' = 'unearned'

  constructor(
    readonly award: RankAwardTemplateInfo,
    private readonly options: DamageBoxOptions,
  ) {
    super('clubBossFollowItem.ExportJson')
    this.threshold = award.exCondition[0] ?? 0
    onClickInList(this.find('boxIcon', QVSprite), this.open, this)
    this.setData(0, false)
  }

  setData(damage: number, isTaken: boolean) {
    const { options, threshold } = this
    const isReached = damage >= threshold && threshold > 0
    this.state = isTaken && isReached ? 'claimed' : isReached ? 'ready' : 'unearned'
    const isOpened = this.state === 'claimed'
    this.setTexts({ speedLabel: `${toTenThousands(damage)}/${toTenThousands(threshold)} 万` })
    const percent = threshold > 0 ? Math.floor((damage / threshold) * 100) : 0
    this.find('countBar', QVProgressBar).setPercent(Math.min(100, Math.max(0, percent)))
    const box = this.find('boxIcon', QVSprite)
    box.setFrame(isOpened ? TAKEN_STAMP : options.boxFrame)
    box.setScale(isOpened ? TAKEN_STAMP_SCALE : options.boxScale)
    lightBox(this, 'boxIcon', this.state === 'ready')
  }

  private open() {
    const { award, options, state } = this
    if (state === 'claimed') return
    showAwards(this, {
      title: `${toTenThousands(this.threshold)}${options.titleSuffix}`,
      awards: award.awardList as [number, number][],
      canClaim: state === 'ready',
      claim: () =>
        sendOnce(this, {
          requestId: `damage ${award.id}`,
          send: () => options.claim(award.id),
        }),
    })
  }
}

const toTenThousands = (damage: number) => Math.floor(damage / TEN_THOUSAND)
