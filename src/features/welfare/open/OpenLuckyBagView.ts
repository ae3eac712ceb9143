import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { DiscountTile } from '../DiscountTile'
import { listLuckyBags } from '../luckyBags'

const FIRST = { x: 0, y: 5 }
const PITCH = { x: 350, y: 200 }
const MARKED = 2

/** Bags that are cheap on one day of the week. */
export class OpenLuckyBagView extends QVNode {
  constructor() {
    super('openLuckyBagView.ExportJson')
    this.showPicture('tittleBg', 'outPic/openLuckyBagTabImg.png')
    // Two in a row, upwards.
    listLuckyBags().forEach((bag, i) => {
      const tile = this.put('itemList', new OpenLuckyBagItem(bag), 10)
      tile.setPosition(FIRST.x + (i % 2) * PITCH.x, FIRST.y + Math.floor(i / 2) * PITCH.y)
    })
  }
}

/** A lucky bag. Its keypad opens for everybody, and begins with what the player can pay. */
export class OpenLuckyBagItem extends DiscountTile {
  protected override readonly checksMoney = false

  constructor(goods: ShopTemplateInfo) {
    super('openLuckyBagItem.ExportJson', goods)
    this.reveal(goods.tagType === MARKED, 'flagIcon')
  }
}
