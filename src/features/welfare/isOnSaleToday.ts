import { gameData } from '../../core/roots'
import { ShopLimitTemplateInfo, type ShopTemplateInfo } from '../../data/templates/ShopTemplateList'

/** Some goods are only sold between two days of the server, and some of those only on one weekday. */
export function isOnSaleToday(goods: ShopTemplateInfo): goods is ShopLimitTemplateInfo {
  if (!(goods instanceof ShopLimitTemplateInfo)) return false
  const { serverTime } = gameData
  const now = serverTime.getSystemTimeSec()
  const start = serverTime.getTimesByDay(goods.beginDay)
  const end = serverTime.getTimesByDay(goods.endDay)
  if (now < start || now >= end) return false
  return goods.weekDay === 0 || goods.weekDay === serverTime.getWeekDay()
}
