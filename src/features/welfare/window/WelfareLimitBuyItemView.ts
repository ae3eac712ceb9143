import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { showItem } from '../../../ui/common/showItem'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { DiscountTile } from '../DiscountTile'

const FULL_PRICE = 10

/** A discount of today, with a flag that says how much is left of the price. */
export class WelfareLimitBuyItemView extends DiscountTile {
  constructor(goods: ShopTemplateInfo) {
    super('welfareLimitBuyItemView.ExportJson', goods)
    // Also of a single one.
    showItem(this, 'cell', goods.itemTemplateInfo, { count: goods.amount })
    const rate = Math.ceil((goods.price / goods.oldPrice) * FULL_PRICE)
    this.reveal(rate < FULL_PRICE, 'flagIcon')
    if (rate < FULL_PRICE) this.find('flagIcon', QVSprite).setFrame(`flag/ui_discountFlag${rate}.png`)
  }

  protected override getMost(left: number) {
    return left
  }
}
