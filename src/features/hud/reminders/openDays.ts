import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Reminder } from '../../../data/ReminderType'
import { advanceRaces } from '../../welfare/advanceRaces'
import { listLuckyBags } from '../../welfare/luckyBags'
import type { Check } from './Check'
import { hasLevel } from './Check'

const WEEK_DAYS = 7
/** After this day of the server the red dot of its recharge awards is no longer updated. */
const LAST_RECHARGE_DAY = 2
const RECHARGE_GOALS = 3

const REMINDER_BY_DAY = Array.from({ length: WEEK_DAYS }, (_, i) => `feixianGift${i + 1}Num` as Reminder)

const getOpenDay = () => gameData.serverTime.getOpenDayByCurrentTime()

export const checkLoginGift: Check = () => {
  const today = getOpenDay()
  return { loginGiftNum: today <= WEEK_DAYS && !gameData.openInfo.loginGiftAwardList.includes(today) }
}

/** Goals of a role's first week (飞仙), with a red dot for each day. */
export const checkFeixian: Check = () => {
  const today = gameData.serverTime.getDayByCreatRoleTime()
  return Object.fromEntries(
    REMINDER_BY_DAY.map((reminder, i) => [
      reminder,
      today <= WEEK_DAYS && i < today && hasClaimableAward(i + 1),
    ]),
  )
}

function hasClaimableAward(day: number) {
  const { feiXianInfo } = gameData
  const claim = feiXianInfo.getDayClaim(day)
  if (claim !== 'unearned') return claim === 'ready'
  return feiXianInfo.getGoals(day).some(goal => feiXianInfo.getClaim(goal) === 'ready')
}

export const checkFudai: Check = () => {
  if (!hasLevel(LevelType.openLevel)) return undefined
  const isBagLeft = listLuckyBags().some(
    ({ id, limitBuyCount }) => (gameData.statInfo.getShopItem(id)?.hasBuyCount ?? 0) < limitBuyCount,
  )
  return { fudaiNum: getOpenDay() <= WEEK_DAYS && isBagLeft }
}

/** Rank races of the server's first week (冲榜): an award for the stars of a companion can be claimed. */
export const checkOpenChongBang: Check = () => {
  if (!hasLevel(LevelType.openLevel) || getOpenDay() > WEEK_DAYS) return undefined
  const { openInfo, allTemplates } = gameData
  const goals = allTemplates.openActivityTemplateList.openInfoList.filter(row => row.showType in advanceRaces)
  return { openChongBangNum: goals.some(goal => openInfo.getRaceClaim(goal) === 'ready') }
}

/** Awards for the sum of the player's recharges since the server's opening. */
export const checkOpenLeichong: Check = () => {
  const { allTemplates, openInfo, openServerTime, selfPlayerInfo } = gameData
  const goals = allTemplates.openActivityTemplateList.openLeiChongList.slice(0, RECHARGE_GOALS)
  if (getOpenDay() > LAST_RECHARGE_DAY || goals.length < RECHARGE_GOALS) return undefined
  const paid = selfPlayerInfo!.moneyInfo.getChongZhiScore(openServerTime)
  const isReady = goals.some(({ id, conditionList }) => {
    const neededSum = conditionList[0]?.[0] ?? Number.POSITIVE_INFINITY
    return paid >= neededSum && !openInfo.getSelfInfoById(id)?.count
  })
  return { openLeichongNum: isReady }
}
