import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { ShopItemView } from '../../../ui/common/ShopItemView'
import { QVPanel } from '../../../ui/widgets/QVPanel'

/** The two shops of the sky tower, by their types in the shop table. */
export const TowerShop = { blackMarket: 101, foreign: 102 } as const

const SHOP_TITLES: Readonly<Record<number, string>> = {
  [TowerShop.blackMarket]: '黑市商店',
  [TowerShop.foreign]: '异域商店',
}
const TILE_SIZE = [279, 243] as const

/** A shop that the sky tower unlocks. Its goods change every day. */
export class CopyShopPanel extends QVPanel {
  private readonly goods = new RowList(this, 'itemLayer__1', {
    make: (row: ShopTemplateInfo) => new ShopItemView(row),
    id: row => row.id,
    columns: 2,
    size: TILE_SIZE,
    gap: 8,
  })

  /** `shopType` is one of `TowerShop`. */
  constructor(private readonly shopType: number) {
    super('copyShopPanel.ExportJson', { mask: 120, closesWithMap: true })
    this.setTexts({ titleLabel: SHOP_TITLES[shopType], tipsLabel: '每天0点刷新商品和限购次数' })
    this.onPress({ closeBtn: this.dispose })
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, this.showGoods)
    this.showGoods()
  }

  private showGoods() {
    const rows = gameData.allTemplates.shopTemplateList.getShopTempListByType(this.shopType)
    this.goods.show(rows, { fromStart: true })
  }
}
