import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { MoneyBar, MoneyView } from '../../../ui/common/MoneyView'
import { onClick } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { ShopItemView } from '../../../ui/common/ShopItemView'
import { TabSheetButton } from '../../../ui/common/TabSheetButton'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** Shop types in the order of their tabs: diamonds, bound diamonds, honour. */
const SHOPS = [1, 3, 2] as const

const BUTTON = { x: 939, y: 496 }
const BUTTON_DISTANCE = 102
const BUTTON_ORDER = 10

/** The shop, with one tab for each kind of money. */
export class ShopPanel extends QVPanel {
  private readonly goods = new RowList(this, 'itemLayer__1', {
    make: (goods: ShopTemplateInfo) => new ShopItemView(goods),
    id: ({ id }) => id,
    columns: 2,
    size: [279, 243],
    gap: [3, 8],
  })
  private readonly tabs = SHOPS.map((_, i) => this.addTab(i))
  private shop = -1

  constructor() {
    super('shopPanel.ExportJson')
    this.put('moneyLayer', new MoneyView(MoneyBar.withHonour))
    this.setBtnSelect(0)
  }

  setBtnSelect(index: number) {
    this.tabs.forEach((tab, i) => {
      tab.setSelected(i === index)
    })
    this.showType(SHOPS[index]!)
  }

  private showType(shop: number) {
    if (shop === this.shop) return
    this.shop = shop
    const { shopTemplateList } = gameData.allTemplates
    this.goods.show(shopTemplateList.getShopTempListByType(shop), { fromStart: true })
  }

  private addTab(index: number) {
    const tab = this.addOwn(new TabSheetButton(), BUTTON_ORDER + index)
    tab.setLabel(getText(`shop.title${index + 1}`))
    tab.setPosition(BUTTON.x, BUTTON.y - BUTTON_DISTANCE * index)
    onClick(tab, () => this.setBtnSelect(index), this)
    return tab
  }
}
