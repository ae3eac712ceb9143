import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { MoneyBar, MoneyView } from '../../../ui/common/MoneyView'
import { onClick } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { ShopItemView } from '../../../ui/common/ShopItemView'
import { TabSheetButton } from '../../../ui/common/TabSheetButton'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** The type of the goods on each tab: those for diamonds, for bound diamonds and for honour. */
const SHOP_TYPES = [1, 3, 2] as const

const FIRST_TAB_POSITION = { x: 939, y: 496 }
const TAB_HEIGHT = 102
const TAB_Z_ORDER = 10

/** The shop, with one tab for each kind of money. */
export class ShopPanel extends QVPanel {
  private readonly goods = new RowList(this, 'itemLayer__1', {
    make: (goods: ShopTemplateInfo) => new ShopItemView(goods),
    id: ({ id }) => id,
    columns: 2,
    size: [279, 243],
    gap: [3, 8],
  })
  private readonly tabs = SHOP_TYPES.map((_, i) => this.addTab(i))
  private shownType = -1

  constructor() {
    super('shopPanel.ExportJson')
    this.put('moneyLayer', new MoneyView(MoneyBar.withHonour))
    this.setBtnSelect(0)
  }

  /** Opens a tab, counted from 0. */
  setBtnSelect(index: number) {
    this.tabs.forEach((tab, i) => {
      tab.setSelected(i === index)
    })
    this.showType(SHOP_TYPES[index]!)
  }

  /** Shows the goods of a shop. */
  private showType(shopType: number) {
    if (shopType === this.shownType) return
    this.shownType = shopType
    const { shopTemplateList } = gameData.allTemplates
    this.goods.show(shopTemplateList.getShopTempListByType(shopType), { fromStart: true })
  }

  private addTab(index: number) {
    const tab = this.addOwn(new TabSheetButton(), TAB_Z_ORDER + index)
    tab.setLabel(getText(`shop.title${index + 1}`))
    tab.setPosition(FIRST_TAB_POSITION.x, FIRST_TAB_POSITION.y - TAB_HEIGHT * index)
    onClick(tab, () => this.setBtnSelect(index), this)
    return tab
  }
}
