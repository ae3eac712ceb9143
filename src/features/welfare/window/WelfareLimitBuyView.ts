import { gameData } from '../../../core/roots'
import type { ShopTemplateInfo } from '../../../data/templates/ShopTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { isOnSaleToday } from '../isOnSaleToday'
import { WelfareLimitBuyItemView } from './WelfareLimitBuyItemView'

const DISCOUNT_SHOP_TYPE = 8

/** The goods that are discounted today. */
export class WelfareLimitBuyView extends QVPanel {
  constructor() {
    super('welfareLimitBuyView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareLimitBuyTitleBg.png')
    const goods = gameData.allTemplates.shopTemplateList.getShopTempListByType(DISCOUNT_SHOP_TYPE)
    const tiles = new RowList(this, 'scrollView__1', {
      make: (row: ShopTemplateInfo) => new WelfareLimitBuyItemView(row),
      id: row => row.id,
      columns: 2,
      gap: [10, 0],
    })
    tiles.show(goods.filter(isOnSaleToday))
  }
}
