import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Reminder } from '../../../data/ReminderType'
import { advanceRaces } from '../../welfare/advanceRaces'
import { listLuckyBags } from '../../welfare/luckyBags'
import type { ReminderCheck } from './Check'
import { hasLevel } from './Check'

const DAYS_PER_WEEK = 7
/** The red dot for the recharge awards of a new server is updated up to this day after its opening. */
const LAST_RECHARGE_DAY = 2
const RECHARGE_GOAL_COUNT = 3

const REMINDER_BY_DAY = Array.from({ length: DAYS_PER_WEEK }, (_, i) => `feixianGift${i + 1}Num` as Reminder)

const getOpenDay = () => gameData.serverTime.getOpenDayByCurrentTime()

/** Whether today's login gift can be claimed. There is one on each day of the server's first week. */
export const checkLoginGift: ReminderCheck = () => {
  const today = getOpenDay()
  return { loginGiftNum: today <= DAYS_PER_WEEK && !gameData.openInfo.loginGiftAwardList.includes(today) }
}

/** Whether awards for the goals of a role's first week (飞仙) can be claimed. Each day has its own red dot. */
export const checkFeixian: ReminderCheck = () => {
  const today = gameData.serverTime.getDayByCreatRoleTime()
  const isFirstWeek = today <= DAYS_PER_WEEK
  const counts: Partial<Record<Reminder, boolean>> = {}
  REMINDER_BY_DAY.forEach((reminder, i) => {
    const day = i + 1
    counts[reminder] = isFirstWeek && day <= today && hasClaimableAward(day)
  })
  return counts
}

function hasClaimableAward(day: number) {
  const { feiXianInfo } = gameData
  const claim = feiXianInfo.getDayClaimState(day)
  if (claim !== 'unearned') return claim === 'ready'
  return feiXianInfo.getGoals(day).some(goal => feiXianInfo.getClaimState(goal) === 'ready')
}

/** Whether the player can still buy a lucky bag (福袋). */
export const checkFudai: ReminderCheck = () => {
  if (!hasLevel(LevelType.openLevel)) return undefined
  const countBought = (shopId: number) => gameData.statInfo.getShopItem(shopId)?.hasBuyCount ?? 0
  const isBagLeft = listLuckyBags().some(({ id, limitBuyCount }) => countBought(id) < limitBuyCount)
  return { fudaiNum: getOpenDay() <= DAYS_PER_WEEK && isBagLeft }
}

/** Star races of the server's first week (冲榜): whether an award for a companion's stars can be claimed. */
export const checkOpenChongBang: ReminderCheck = () => {
  if (!hasLevel(LevelType.openLevel) || getOpenDay() > DAYS_PER_WEEK) return undefined
  const { openInfo, allTemplates } = gameData
  const goals = allTemplates.openActivityTemplateList.openInfoList.filter(row => row.showType in advanceRaces)
  return { openChongBangNum: goals.some(goal => openInfo.getRaceClaimState(goal) === 'ready') }
}

/** Whether an award can be claimed for the sum that the player has recharged since the server's opening. */
export const checkOpeningRecharges: ReminderCheck = () => {
  const { allTemplates, openInfo, openServerTime, selfPlayerInfo } = gameData
  const goals = allTemplates.openActivityTemplateList.openLeiChongList.slice(0, RECHARGE_GOAL_COUNT)
  if (getOpenDay() > LAST_RECHARGE_DAY || goals.length < RECHARGE_GOAL_COUNT) return undefined
  const paidSum = selfPlayerInfo!.moneyInfo.getChongZhiScore(openServerTime)
  const isClaimable = goals.some(({ id, conditionList }) => {
    const neededSum = conditionList[0]?.[0] ?? Number.POSITIVE_INFINITY
    const isClaimed = (openInfo.getSelfInfoById(id)?.count ?? 0) !== 0
    return paidSum >= neededSum && !isClaimed
  })
  return { openLeichongNum: isClaimable }
}
