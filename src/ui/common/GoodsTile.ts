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
  /** Before the player is asked how many he wants, checks his level. If this is off, only the server checks it. */
  protected readonly checksLevel: boolean = true
  /** Before the player is asked how many he wants, checks whether he can pay for one. */
  protected readonly checksMoney: boolean = true

  constructor(
    layoutName: string,
    protected readonly goods: ShopTemplateInfo,
  ) {
    super(layoutName)
    this.follow(gameData.statInfo, EventNames.stat_shopList_update, this.updateRemaining)
  }

  /** Shows how many the player may still buy. Only called for goods with a limit. */
  protected abstract showRemaining(left: number): void

  /** The highest number that the keypad accepts, for goods with a limit. */
  protected getMaxCount(_left: number, limit: number) {
    return limit
  }

  /**
   * Updates how many the player may still buy. Subclasses call it at the end of their constructor, and later each
   * purchase calls it.
   */
  protected updateRemaining() {
    const { goods } = this
    if (!(goods instanceof ShopLimitTemplateInfo)) return
    // A record exists only after the first purchase.
    const record = gameData.statInfo.getShopItem(goods.id)
    if (record) this.follow(record, EventNames.stat_shopItem_update, this.updateRemaining)
    this.showRemaining(this.countRemaining(goods))
  }

  protected buy() {
    const { goods, notEnoughText } = this
    const { itemTemplateInfo: item, price, payType: money, amount: perGroup } = goods
    if (!item) return
    if (this.checksLevel && !goods.getCanBuy(true)) return
    const limited = goods instanceof ShopLimitTemplateInfo ? goods : null
    if (limited && this.countRemaining(limited) <= 0) {
      facade.tipsManager.quickTip.show(getText('shopItemView.text2'))
      return
    }
    if (this.checksMoney && !canPay({ price, money, notEnoughText })) return
    const limits = limited ? this.getKeypadLimits(limited) : {}
    askCount(this, { item, price, money, perGroup, ...limits, confirm: this.sendBuy })
  }

  /** The keypad starts with the highest number that the player can buy now. */
  private getKeypadLimits(goods: ShopLimitTemplateInfo) {
    const remaining = this.countRemaining(goods)
    const affordable = Math.floor(countMoney(goods.payType) / goods.price)
    return { count: Math.min(remaining, affordable), max: this.getMaxCount(remaining, goods.limitBuyCount) }
  }

  private countRemaining({ id, limitBuyCount }: ShopLimitTemplateInfo) {
    return limitBuyCount - (gameData.statInfo.getShopItem(id)?.hasBuyCount ?? 0)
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
