import { gameData } from '../../core/roots'
import { ShopLimitTemplateInfo, type ShopTemplateInfo } from '../../data/templates/ShopTemplateList'

/**
 * Whether limited goods are on sale today. They are sold in a certain period after the server has opened, and some of
 * them only on one weekday.
 */
export function isOnSaleToday(goods: ShopTemplateInfo): goods is ShopLimitTemplateInfo {
  if (!(goods instanceof ShopLimitTemplateInfo)) return false
  const { serverTime } = gameData
  const now = serverTime.getSystemTimeSec()
  const start = serverTime.getTimesByDay(goods.beginDay)
  const end = serverTime.getTimesByDay(goods.endDay)
  if (now < start || now >= end) return false
  return goods.weekDay === 0 || goods.weekDay === serverTime.getWeekDay()
}
