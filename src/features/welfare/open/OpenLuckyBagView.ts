import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { DiscountTile } from '../DiscountTile'
import { listLuckyBags } from '../luckyBags'

const FIRST_BAG_POSITION = { x: 0, y: 5 }
const COLUMNS = 2
const CELL_SIZE = { width: 350, height: 200 }
const BAG_Z_ORDER = 10
/** Goods with this `tagType` have a flag that calls them hot (火). */
const HOT_TAG_TYPE = 2

/** The lucky bags (福袋), which are sold cheaply on one day of the week. */
export class OpenLuckyBagView extends QVNode {
  constructor() {
    super('openLuckyBagView.ExportJson')
    this.showPicture('tittleBg', 'outPic/openLuckyBagTabImg.png')
    listLuckyBags().forEach((bag, i) => {
      const tile = this.put('itemList', new OpenLuckyBagItem(bag), BAG_Z_ORDER)
      const column = i % COLUMNS
      // The rows are filled from the bottom upwards.
      const row = Math.floor(i / COLUMNS)
      tile.setPosition(
        FIRST_BAG_POSITION.x + column * CELL_SIZE.width,
        FIRST_BAG_POSITION.y + row * CELL_SIZE.height,
      )
    })
  }
}

/** A lucky bag. Its keypad opens even if the player cannot afford one, and starts with the number he can pay for. */
export class OpenLuckyBagItem extends DiscountTile {
  protected override readonly checksMoney = false

  constructor(goods: ShopTemplateInfo) {
    super('openLuckyBagItem.ExportJson', goods)
    this.reveal(goods.tagType === HOT_TAG_TYPE, 'flagIcon')
  }
}
