import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { showItem } from '../../../ui/common/showItem'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { DiscountTile } from '../DiscountTile'

const FULL_PRICE = 10

/** Discounted goods. Their flag shows the new price in tenths of the old one. */
export class WelfareLimitBuyItemView extends DiscountTile {
  constructor(goods: ShopTemplateInfo) {
    super('welfareLimitBuyItemView.ExportJson', goods)
    // Unlike in other tiles, the count is also shown for a single item.
    showItem(this, 'cell', goods.itemTemplateInfo, { count: goods.amount })
    const rate = Math.ceil((goods.price / goods.oldPrice) * FULL_PRICE)
    this.reveal(rate < FULL_PRICE, 'flagIcon')
    if (rate < FULL_PRICE) this.find('flagIcon', QVSprite).setFrame(`flag/ui_discountFlag${rate}.png`)
  }

  protected override getMaxCount(left: number) {
    return left
  }
}
