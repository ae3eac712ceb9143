import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { ShopLimitTemplateInfo, type ShopTemplateInfo } from '../../data/templates/ShopTemplateList'
import { QVSprite } from '../widgets/QVSprite'
import { GoodsTile } from './GoodsTile'
import { onClickInList } from './onClick'
import { Money } from './pay'
import { showItem, showItemName } from './showItem'

/** A tile that sells an item of a shop. The whole tile is a button. */
export class ShopItemView extends GoodsTile {
  protected override readonly notEnoughText: string

  constructor(goods: ShopTemplateInfo) {
    super('shopItemView.ExportJson', goods)
    const { itemTemplateInfo: item, amount, price } = goods
    const money = goods.payType === Money.anyDiamonds ? Money.diamonds : goods.payType
    this.notEnoughText = getText(
      'shopItemView.text1',
      gameData.selfPlayerInfo?.moneyInfo.getMoneyNameByType(money),
    )
    showItemName(this, 'nameLabel', item)
    this.setTexts({ priceLabel: price, levelLabel: '' })
    const icon = facade.resPath.getMoneyPathByType(money)
    if (icon) this.find('moneyIcon', QVSprite).setFrame(icon)
    showItem(this, 'cellLayer', item, { count: amount })
    this.reveal(false, 'flagView', 'buyLabel', 'countLabel', 'sellOutMask', 'sellOutIcon')
    this.updateRemaining()
    onClickInList(this, this.buy, this)
  }

  protected showRemaining(left: number) {
    this.reveal(true, 'flagView', 'buyLabel', 'countLabel')
    this.reveal(left <= 0, 'sellOutMask', 'sellOutIcon')
    this.setTexts({ countLabel: left, levelLabel: this.getLevelText() })
  }

  private getLevelText() {
    const { goods } = this
    const level = goods instanceof ShopLimitTemplateInfo ? goods.needLevel : 0
    return level > (gameData.selfPlayerInfo?.level ?? 0) ? `角色达到${level}级可购买` : ''
  }
}
