import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ShopLimitTemplateInfo, type ShopTemplateInfo } from '../../data/templates/ShopTemplateList'
import { QVNode } from '../widgets/QVNode'
import { askCount } from './askCount'
import { canPay, countMoney, pay } from './pay'

/**
 * The base of all tiles that sell something. `buy` asks for the amount and pays; the tile also keeps track of how many
 * the player may still buy.
 */
export abstract class GoodsTile extends QVNode {
  /** The message for a player with too little money. By default it is the usual one for this kind of money. */
  protected readonly notEnoughText?: string
  /** Checks the required level before the player is asked for an amount. Otherwise only the server checks it. */
  protected readonly checksLevel: boolean = true
  /** Checks before the player is asked for an amount whether he can pay for one. */
  protected readonly checksMoney: boolean = true

  constructor(
    layoutName: string,
    protected readonly goods: ShopTemplateInfo,
  ) {
    super(layoutName)
    this.follow(gameData.statInfo, EventNames.stat_shopList_update, this.updateLeft)
  }

  /** Shows how many the player may still buy. Only called for goods with a limit. */
  protected abstract showLeft(left: number): void

  /** The limit that the keypad shows. */
  protected getMost(_left: number, limit: number) {
    return limit
  }

  /** Subclasses call this at the end of their constructor. Afterwards it runs after each purchase. */
  protected updateLeft() {
    const { goods } = this
    if (!(goods instanceof ShopLimitTemplateInfo)) return
    // A record exists only after the first purchase.
    const record = gameData.statInfo.getShopItem(goods.id)
    if (record) this.follow(record, EventNames.stat_shopItem_update, this.updateLeft)
    this.showLeft(goods.limitBuyCount - (record?.hasBuyCount ?? 0))
  }

  protected buy() {
    const { goods } = this
    const { itemTemplateInfo: item, price, payType: money, amount: perGroup } = goods
    if (!item || (this.checksLevel && !goods.getCanBuy(true))) return
    const isLimited = goods instanceof ShopLimitTemplateInfo
    const limit = isLimited ? goods.limitBuyCount : 0
    const left = limit - (gameData.statInfo.getShopItem(goods.id)?.hasBuyCount ?? 0)
    if (isLimited && left <= 0) {
      facade.tipsManager.quickTip.show(getText('shopItemView.text2'))
      return
    }
    if (this.checksMoney && !canPay({ price, money, notEnoughText: this.notEnoughText })) return
    const count = isLimited ? Math.min(left, Math.floor(countMoney(money) / price)) : 1
    const max = isLimited ? this.getMost(left, limit) : 0
    askCount(this, { item, price, money, perGroup, count, max, confirm: this.sendBuy })
  }

  private readonly sendBuy = (count: number) => {
    const { id, price, payType } = this.goods
    console.log('购买商品，', id, count)
    pay(this, () => ({
      price: price * count,
      money: payType,
      notEnoughText: this.notEnoughText,
      requestId: `goods ${id}`,
      send: () => facade.statMessageSender.sendShopBuy(id, count),
    }))
  }
}
