import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { MoneyBar, MoneyView } from '../../../ui/common/MoneyView'
import { onSwipe } from '../../../ui/common/onSwipe'
import { PageDotView } from '../../../ui/common/PageDotView'
import { RowList } from '../../../ui/common/RowList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showClaim } from '../../../ui/common/showClaim'
import { showItem, showItemName } from '../../../ui/common/showItem'
import { VipBadgeView } from '../../../ui/common/VipBadgeView'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showVipProgress } from './showVipProgress'
import { VipItemView } from './VipItemView'

/** A privilege in two successive VIP levels: its kind and value. The lower level may not have it yet. */
interface Comparison {
  current: readonly number[] | undefined
  next: readonly number[]
}

/** The numbers of the gift's cells in their layout names. */
const GIFT_CELLS = [0, 1, 2, 3]
/** The widgets of the line about the next VIP level. */
const VIP_PROGRESS_WIDGETS = {
  nextLevelLabel: 'level',
  missingScoreLabel: 'vipLevel',
  captions: ['ImageView_739511', 'ImageView_739513', 'ImageView_739517', 'moneyIcon'],
}

/** The VIP panel. Each page compares two successive VIP levels, and shows the gift of the higher one. */
export class VipPanel extends QVPanel {
  private readonly table = gameData.allTemplates.vipTemplateList
  private readonly badge = this.put('iconPanel', new VipBadgeView())
  private readonly dots = this.put('pageList', new PageDotView(this.table.maxLevel))
  private readonly privileges = new RowList(this, 'itemListView', {
    make: ({ current, next }: Comparison) => new VipItemView(current, next),
    gap: 8,
  })
  /** The lower of the two VIP levels that are compared. */
  private page = -1
  /** The VIP level whose gift is shown. */
  private giftLevel = 0

  constructor() {
    super('vipPanel.ExportJson')
    this.put('moneyLayer', new MoneyView(MoneyBar.onlyDiamonds))
    this.onPress({ rechargeBtn: this.goToPay, receiveBrn: this.claimGift })
    const turnPage = (direction: number) => this.setPage(this.page + direction)
    onSwipe(this.find('clickLayer', QVImageView), turnPage, this)
    this.follow(gameData.statInfo, EventNames.vip_awardUpdate, this.update)
    this.setPage(Math.min(this.level, this.table.maxLevel - 1))
    this.update()
  }

  private get level() {
    return gameData.selfPlayerInfo!.vipLevel
  }

  /** Keeps the page, and shows the first gift that the player has not claimed yet. */
  private update() {
    this.badge.setLevelLabel(this.level)
    showVipProgress(this, VIP_PROGRESS_WIDGETS)
    this.showGift(this.findFirstUnclaimedGift())
  }

  /** Page 0 compares players without a VIP level with the first level. */
  private setPage(page: number) {
    if (page === this.page || page < 0 || page >= this.table.maxLevel) return
    this.page = page
    this.dots.setPage(page)
    this.setTexts({ vipLevel11: `VIP${page}`, vipLevel21: `VIP${page + 1}` })
    // The last privilege of the table stands at the top.
    this.privileges.show(this.comparePrivileges(page).reverse(), { fromStart: true })
    this.showGift(page + 1)
  }

  /** Compares the privileges of a VIP level with those of the next one. */
  private comparePrivileges(level: number) {
    const current = this.table.getVipTemplateByLevel(level)
    const next = this.table.getVipTemplateByLevel(level + 1)
    const nextPrivileges = next?.show.slice(0, next.getShowCount()) ?? []
    return nextPrivileges.map((privilege, i): Comparison => ({ current: current?.show[i], next: privilege }))
  }

  // ---- the gift of a level

  private isClaimed(level: number) {
    return gameData.statInfo.vipGetAwardList.has(level)
  }

  /** The lowest VIP level whose gift is unclaimed, or the highest level if all gifts are claimed. */
  private findFirstUnclaimedGift() {
    const { maxLevel } = this.table
    for (let level = 1; level < maxLevel; level++) if (!this.isClaimed(level)) return level
    return maxLevel
  }

  private showGift(level: number) {
    this.giftLevel = level
    const items = this.table.getVipTemplateByLevel(level)?.awardList ?? []
    for (const i of GIFT_CELLS) {
      showItem(this, `awardCell${i}`, items[i])
      this.reveal(items[i] !== undefined, `awardCell${i}`)
    }
    const [firstId = 0] = items[0] ?? []
    showItemName(this, 'awardNameLabel', gameData.allTemplates.itemTemplateList.getItem(firstId))
    this.setTexts({ vipLevel1: `VIP${level}` })
    showClaim(this, this.getClaimState(level), { button: 'receiveBrn' })
  }

  private getClaimState(level: number) {
    if (this.isClaimed(level)) return 'claimed'
    return level <= this.level ? 'ready' : 'unearned'
  }

  private claimGift() {
    const { giftLevel } = this
    const send = () => facade.accountMessageSender.sendGetVipAward(giftLevel)
    sendOnce(this, { requestId: `vip gift ${giftLevel}`, send, button: 'receiveBrn' })
  }

  private goToPay() {
    facade.layerManager.uiPanelContainer?.close()
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
  }
}
