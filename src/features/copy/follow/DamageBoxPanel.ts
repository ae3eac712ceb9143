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
const CLAIMED_STAMP = 'flag/ui_acceptedFlag.png'
/** The picture of the stamp on claimed boxes is larger than a box. */
const CLAIMED_STAMP_SCALE = 0.5

interface DamageBoxOptions {
  /** One of `RankAwardType`. */
  awardType: number
  helpTextId: number
  /** The sprite frame of an unopened box. */
  boxFrame: string
  boxScale: number
  /** The window with the contents of a box has the damage and this text as its title. */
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
    this.boxes = new RowList(this, 'listView', {
      make: (row: RankAwardTemplateInfo) => new DamageBoxRow(row, options),
      id: ({ id }) => id,
    })
    // The boxes depend on the immortal rank that the player has on entering.
    const awards = gameData.allTemplates.rankAwardTemplateList.getTypeList(options.awardType) ?? []
    this.boxes.show(awards.filter(({ stage }) => stage === getOwnRank()))
  }

  protected showDamage(damage: number, isClaimed: (award: RankAwardTemplateInfo) => boolean) {
    for (const row of this.boxes.getRows()) row.setData(damage, isClaimed(row.award))
  }
}

/** A box, with the player's progress towards the damage that unlocks it. */
class DamageBoxRow extends QVNode {
  /** The damage that unlocks the box. */
  private readonly threshold: number
  private state: 'unearned' | 'ready' | 'claimed' = 'unearned'

  constructor(
    readonly award: RankAwardTemplateInfo,
    private readonly options: DamageBoxOptions,
  ) {
    super('clubBossFollowItem.ExportJson')
    this.threshold = award.exCondition[0] ?? 0
    onClickInList(this.find('boxIcon', QVSprite), this.showContents, this)
    this.setData(0, false)
  }

  setData(damage: number, isClaimed: boolean) {
    const isReached = this.threshold > 0 && damage >= this.threshold
    if (!isReached) this.state = 'unearned'
    else this.state = isClaimed ? 'claimed' : 'ready'
    this.showProgress(damage)
    this.showBox()
  }

  private showProgress(damage: number) {
    const { threshold } = this
    const percent = threshold > 0 ? Math.floor((damage / threshold) * 100) : 0
    this.setTexts({ speedLabel: `${toTenThousands(damage)}/${toTenThousands(threshold)} 万` })
    this.find('countBar', QVProgressBar).setPercent(Math.min(100, Math.max(0, percent)))
  }

  private showBox() {
    const { boxFrame, boxScale } = this.options
    const isClaimed = this.state === 'claimed'
    const box = this.find('boxIcon', QVSprite)
    box.setFrame(isClaimed ? CLAIMED_STAMP : boxFrame)
    box.setScale(isClaimed ? CLAIMED_STAMP_SCALE : boxScale)
    lightBox(this, 'boxIcon', this.state === 'ready')
  }

  private showContents() {
    if (this.state === 'claimed') return
    showAwards(this, {
      title: `${toTenThousands(this.threshold)}${this.options.titleSuffix}`,
      awards: this.award.awardList as [number, number][],
      canClaim: this.state === 'ready',
      claim: this.claim,
    })
  }

  private readonly claim = () => {
    const { id } = this.award
    sendOnce(this, { requestId: `damage ${id}`, send: () => this.options.claim(id) })
  }
}

const toTenThousands = (damage: number) => Math.floor(damage / TEN_THOUSAND)
