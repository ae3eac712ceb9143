import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ShopLimitTemplateInfo } from '../../data/templates/ShopTemplateList'

/** How many of a limited shop item the local player has bought. */
export class StatShopItem extends EventDispatcher {
  hasBuyCount = 0
  readonly template

  constructor(readonly shopItemId: number) {
    super()
    this.template = gameData.allTemplates.shopTemplateList.getShopItem(shopItemId)
  }

  init(count: number) {
    if (this.hasBuyCount === count) return
    this.hasBuyCount = count
    this.tell(EventNames.stat_shopItem_update)
  }

  /** Whether the purchase limit and the level allow another purchase. False for an item without a limit. */
  canBuy() {
    if (!(this.template instanceof ShopLimitTemplateInfo)) return false
    const { limitBuyCount, needLevel } = this.template
    const playerLevel = gameData.selfPlayerInfo?.level ?? 0
    return this.hasBuyCount < limitBuyCount && playerLevel >= needLevel
  }
}
