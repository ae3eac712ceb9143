import { gameData } from '../../core/roots'
import { isOnSaleToday } from './isOnSaleToday'

/** The bags that are cheap today. */
export function listLuckyBags() {
  const { shopTemplateList } = gameData.allTemplates
  return shopTemplateList
    .getShopTempListByType(shopTemplateList.shopType_10)
    .filter(isOnSaleToday)
    .filter(({ weekDay }) => weekDay > 0)
}
