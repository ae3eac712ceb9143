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
import { showVipLine } from './showVipLine'
import { VipItemView } from './VipItemView'

type Privilege = readonly [current: readonly number[] | undefined, next: readonly number[]]

const CELLS = [0, 1, 2, 3]
const VIP_LINE_WIDGETS = {
  next: 'level',
  missing: 'vipLevel',
  captions: ['ImageView_739511', 'ImageView_739513', 'ImageView_739517', 'moneyIcon'],
}

/** The VIP panel. Each page compares a level with the next one, and shows the gift of the next one. */
export class VipPanel extends QVPanel {
  private readonly table = gameData.allTemplates.vipTemplateList
  private readonly badge = this.put('iconPanel', new VipBadgeView())
  private readonly dots = this.put('pageList', new PageDotView(this.table.maxLevel))
  private readonly privileges = new RowList(this, 'itemListView', {
    make: ([current, next]: Privilege) => new VipItemView(current, next),
    gap: 8,
  })
  private page = -1
  /** The level whose gift is shown. */
  private giftLevel = 0

  constructor() {
    super('vipPanel.ExportJson')
    this.put('moneyLayer', new MoneyView(MoneyBar.onlyDiamonds))
    this.onPress({ rechargeBtn: this.goToPay, receiveBrn: this.takeGift })
    onSwipe(this.find('clickLayer', QVImageView), way => this.setPage(this.page + way), this)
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
    showVipLine(this, VIP_LINE_WIDGETS)
    const levels = Array.from({ length: this.table.maxLevel }, (_, i) => i + 1)
    this.showGift(levels.find(level => !this.isTaken(level)) ?? this.table.maxLevel)
  }

  /** Page 0 compares players without a VIP level with the first level. */
  private setPage(page: number) {
    if (page === this.page || page < 0 || page >= this.table.maxLevel) return
    this.page = page
    this.dots.setPage(page)
    const current = this.table.getVipTemplateByLevel(page)
    const next = this.table.getVipTemplateByLevel(page + 1)
    this.setTexts({ vipLevel11: `VIP${page}`, vipLevel21: `VIP${page + 1}` })
    const shown = next?.show.slice(0, next.getShowCount()) ?? []
    const rows = shown.map((privilege, i): Privilege => [current?.show[i], privilege])
    this.privileges.show(rows.reverse(), { fromStart: true })
    this.showGift(page + 1)
  }

  // ---- the gift of a level

  private isTaken(level: number) {
    return gameData.statInfo.vipGetAwardList.has(level)
  }

  private showGift(level: number) {
    this.giftLevel = level
    const awards = this.table.getVipTemplateByLevel(level)?.awardList ?? []
    for (const i of CELLS) {
      showItem(this, `awardCell${i}`, awards[i])
      this.reveal(awards[i] !== undefined, `awardCell${i}`)
    }
    const [firstId = 0] = awards[0] ?? []
    showItemName(this, 'awardNameLabel', gameData.allTemplates.itemTemplateList.getItem(firstId))
    this.setTexts({ vipLevel1: `VIP${level}` })
    showClaim(this, this.getClaim(level), { button: 'receiveBrn' })
  }

  private getClaim(level: number) {
    if (this.isTaken(level)) return 'claimed'
    return level <= this.level ? 'ready' : 'unearned'
  }

  private takeGift() {
    const { giftLevel } = this
    const take = () => facade.accountMessageSender.sendGetVipAward(giftLevel)
    sendOnce(this, {
      requestId: `vip gift ${giftLevel}`,
      send: take,
      button: 'receiveBrn',
    })
  }

  private goToPay() {
    facade.layerManager.uiPanelContainer?.close()
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
  }
}
