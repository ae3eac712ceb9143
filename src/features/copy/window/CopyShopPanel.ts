import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { ShopItemView } from '../../../ui/common/ShopItemView'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const TITLES: Readonly<Record<number, string>> = { 101: '黑市商店', 102: '异域商店' }
const TILE_SIZE = [279, 243] as const

/** A shop that the sky tower unlocks. Its goods change every day. */
export class CopyShopPanel extends QVPanel {
  constructor(shopType: number) {
    super('copyShopPanel.ExportJson', { mask: 120, closesWithMap: true })
    this.setTexts({ titleLabel: TITLES[shopType], tipsLabel: '每天0点刷新商品和限购次数' })
    this.onPress({ closeBtn: this.dispose })
    const goods = new RowList(this, 'itemLayer__1', {
      make: (row: ShopTemplateInfo) => new ShopItemView(row),
      id: row => row.id,
      columns: 2,
      size: TILE_SIZE,
      gap: 8,
    })
    const update = () =>
      goods.show(gameData.allTemplates.shopTemplateList.getShopTempListByType(shopType), { fromStart: true })
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, update)
    update()
  }
}
