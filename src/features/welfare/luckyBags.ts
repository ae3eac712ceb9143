import { gameData } from '../../core/roots'
import { isOnSaleToday } from './isOnSaleToday'

/** The lucky bags (福袋) that are on sale today. */
export function listLuckyBags() {
  const { shopTemplateList } = gameData.allTemplates
  return shopTemplateList
    .getShopTempListByType(shopTemplateList.shopType_10)
    .filter(isOnSaleToday)
    .filter(({ weekDay }) => weekDay > 0)
}
