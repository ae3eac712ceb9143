import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ShopLimitTemplateInfo, type ShopTemplateInfo } from '../../data/templates/ShopTemplateList'
import { QVNode } from '../widgets/QVNode'
import { askCount } from './askCount'
import { canPay, countMoney, pay } from './pay'

/** Goods of a shop: the tile knows how many are left to the player, and sells as many as he types. */
export abstract class GoodsTile extends QVNode {
  /** What a player with too little is told; without it, the money's own text. */
  protected readonly missing?: string
  /** Who is too young for it is told before he types a number; without it the server judges alone. */
  protected readonly checksLevel: boolean = true
  /** The same for who cannot pay for one. */
  protected readonly checksMoney: boolean = true

  constructor(
    layoutName: string,
    protected readonly goods: ShopTemplateInfo,
  ) {
    super(layoutName)
    this.follow(gameData.statInfo, EventNames.stat_shopList_update, this.updateLeft)
  }

  /** Called by `updateLeft`, for goods with a limit. */
  protected abstract showLeft(left: number): void

  /** What the keypad names as the limit. */
  protected getMost(_left: number, limit: number) {
    return limit
  }

  /** Called by the tile when it stands, and then whenever something was bought. */
  protected updateLeft() {
    const { goods } = this
    if (!(goods instanceof ShopLimitTemplateInfo)) return
    // The server names only what was bought already.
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
    if (this.checksMoney && !canPay({ price, money, missing: this.missing })) return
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
      missing: this.missing,
      what: `goods ${id}`,
      send: () => facade.statMessageSender.sendShopBuy(id, count),
    }))
  }
}
