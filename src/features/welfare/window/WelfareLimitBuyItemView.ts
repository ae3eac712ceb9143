import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { showItem } from '../../../ui/common/showItem'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { DiscountTile } from '../DiscountTile'

/** Prices on the flag are in tenths of the old price. */
const FULL_PRICE_TENTHS = 10

/** Discounted goods. Their flag shows which part of the old price is left. */
export class WelfareLimitBuyItemView extends DiscountTile {
  constructor(goods: ShopTemplateInfo) {
    super('welfareLimitBuyItemView.ExportJson', goods)
    // Unlike in other tiles, the count is also shown for a single item.
    showItem(this, 'cell', goods.itemTemplateInfo, { count: goods.amount })
    this.showDiscount()
  }

  private showDiscount() {
    const { price, oldPrice } = this.goods
    const tenths = Math.ceil((price / oldPrice) * FULL_PRICE_TENTHS)
    const isDiscounted = tenths < FULL_PRICE_TENTHS
    this.reveal(isDiscounted, 'flagIcon')
    if (isDiscounted) this.find('flagIcon', QVSprite).setFrame(`flag/ui_discountFlag${tenths}.png`)
  }

  /** The keypad accepts no more than the player may still buy. */
  protected override getMaxCount(left: number) {
    return left
  }
}
