import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Reminder } from '../../../data/ReminderType'
import { advanceRaces } from '../../welfare/advanceRaces'
import { listLuckyBags } from '../../welfare/luckyBags'
import type { Check } from './Check'
import { hasLevel } from './Check'

const WEEK = 7
/** Of the server, for what the first payments bring. */
const LAST_RECHARGE_DAY = 2
const RECHARGE_GOALS = 3

const GOAL_REMINDERS = Array.from({ length: WEEK }, (_, i) => `feixianGift${i + 1}Num` as Reminder)

const getOpenDay = () => gameData.serverTime.getOpenDayByCurrentTime()

export const checkLoginGift: Check = () => {
  const today = getOpenDay()
  return { loginGiftNum: today <= WEEK && !gameData.openInfo.loginGiftAwardList.includes(today) }
}

/** The goals of a role's first week: one counter for each day. */
export const checkFeixian: Check = () => {
  const today = gameData.serverTime.getDayByCreatRoleTime()
  return Object.fromEntries(
    GOAL_REMINDERS.map((reminder, i) => [reminder, today <= WEEK && i < today && isDayWaiting(i + 1)]),
  )
}

function isDayWaiting(day: number) {
  const { feiXianInfo } = gameData
  const claim = feiXianInfo.getDayClaim(day)
  if (claim !== 'closed') return claim === 'ready'
  return feiXianInfo.getGoals(day).some(goal => feiXianInfo.getClaim(goal) === 'ready')
}

export const checkFudai: Check = () => {
  if (!hasLevel(LevelType.openLevel)) return undefined
  const isLeft = listLuckyBags().some(
    ({ id, limitBuyCount }) => (gameData.statInfo.getShopItem(id)?.hasBuyCount ?? 0) < limitBuyCount,
  )
  return { fudaiNum: getOpenDay() <= WEEK && isLeft }
}

/** The races for the stars of advance types. */
export const checkOpenChongBang: Check = () => {
  if (!hasLevel(LevelType.openLevel) || getOpenDay() > WEEK) return undefined
  const { openInfo, allTemplates } = gameData
  const goals = allTemplates.openActivityTemplateList.openInfoList.filter(row => row.showType in advanceRaces)
  return { openChongBangNum: goals.some(goal => openInfo.getRaceClaim(goal) === 'ready') }
}

/** What the payments since the server's opening have earned. */
export const checkOpenLeichong: Check = () => {
  const { allTemplates, openInfo, openServerTime, selfPlayerInfo } = gameData
  const goals = allTemplates.openActivityTemplateList.openLeiChongList.slice(0, RECHARGE_GOALS)
  if (getOpenDay() > LAST_RECHARGE_DAY || goals.length < RECHARGE_GOALS) return undefined
  const paid = selfPlayerInfo!.moneyInfo.getChongZhiScore(openServerTime)
  const isReady = goals.some(({ id, conditionList }) => {
    const needed = conditionList[0]?.[0] ?? Number.POSITIVE_INFINITY
    return paid >= needed && !openInfo.getSelfInfoById(id)?.count
  })
  return { openLeichongNum: isReady }
}
