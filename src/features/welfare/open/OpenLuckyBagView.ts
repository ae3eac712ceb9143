import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { DiscountTile } from '../DiscountTile'
import { listLuckyBags } from '../luckyBags'

const FIRST_BAG_POSITION = { x: 0, y: 5 }
const CELL = { width: 350, height: 200 }
/** Goods with this tag have a flag. */
const FLAG_TAG = 2

/** The lucky bags (福袋), which are sold cheaply on one day of the week. */
export class OpenLuckyBagView extends QVNode {
  constructor() {
    super('openLuckyBagView.ExportJson')
    this.showPicture('tittleBg', 'outPic/openLuckyBagTabImg.png')
    // Two columns, filled from the bottom upwards
    listLuckyBags().forEach((bag, i) => {
      const tile = this.put('itemList', new OpenLuckyBagItem(bag), 10)
      const { x, y } = FIRST_BAG_POSITION
      tile.setPosition(x + (i % 2) * CELL.width, y + Math.floor(i / 2) * CELL.height)
    })
  }
}

/** A lucky bag. Its keypad opens even if the player cannot afford one, and starts with the number he can pay for. */
export class OpenLuckyBagItem extends DiscountTile {
  protected override readonly checksMoney = false

  constructor(goods: ShopTemplateInfo) {
    super('openLuckyBagItem.ExportJson', goods)
    this.reveal(goods.tagType === FLAG_TAG, 'flagIcon')
  }
}
