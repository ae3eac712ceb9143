import { getText } from '../../data/getText'
import type { ShopTemplateInfo } from '../../data/templates/ShopTemplateList'
import { GoodsTile } from '../../ui/common/GoodsTile'
import { showItem, showItemName } from '../../ui/common/showItem'

const HIDDEN_COUNT = -1

/** Discounted goods, with their old price and the new one. */
export abstract class DiscountTile extends GoodsTile {
  protected override readonly checksLevel = false

  constructor(layoutName: string, goods: ShopTemplateInfo) {
    super(layoutName, goods)
    const { itemTemplateInfo: item, amount, oldPrice, price } = goods
    showItemName(this, 'nameLabel', item)
    showItem(this, 'cell', item, { count: amount > 1 ? amount : HIDDEN_COUNT })
    this.setTexts({
      cotent1: getText('OpenPanel.text7'),
      cotent2: getText('OpenPanel.text8'),
      oriPrice: oldPrice,
      price,
      buyBtn: getText('OpenPanel.text9'),
    })
    this.onPressInList({ buyBtn: this.buy })
    this.updateRemaining()
  }

  protected showRemaining(left: number) {
    const isSoldOut = left <= 0
    this.setTexts({ limitLabel: getText('OpenPanel.text10', left) })
    this.reveal(isSoldOut, 'outFlag')
    this.enable(!isSoldOut, 'buyBtn')
  }
}
