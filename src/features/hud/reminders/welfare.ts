import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import { getTreasureRound } from '../../welfare/getTreasureRound'
import type { ReminderCheck } from './Check'
import { hasLevel } from './Check'

/** Lowest immortal rank (仙位) that can recover the rewards of activities missed on the day before. */
const MIN_RECOVERY_RANK = 2
const CLAIMABLE = 1
/** The state of a return gift that the player has not claimed yet. */
const UNCLAIMED = 0
const MOON_FESTIVAL_PAGE = 1

/** Whether a player who has come back after a long absence can claim a gift. */
export const checkReturnGift: ReminderCheck = () => {
  const { isLeftGetAward, isRightGetAward } = gameData.statInfo.returnGiftInfo
  const hasPaidToday = gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge() > 0
  const isFreeGiftLeft = isLeftGetAward === UNCLAIMED
  const isRechargeGiftLeft = isRightGetAward === UNCLAIMED
  return { returnGiftNum: isFreeGiftLeft || (isRechargeGiftLeft && hasPaidToday) }
}

export const checkMonthCard: ReminderCheck = () => {
  const { monthCardDays, monthCardIsHasGot } = gameData.welfareInfo
  return { monthCardNum: monthCardDays > 0 && monthCardIsHasGot === CLAIMABLE }
}

export const checkWeekSign: ReminderCheck = () => ({
  weekSignNum: !gameData.welfareInfo.weekSignHasGotList.includes(gameData.serverTime.getWeekDay()),
})

/** Whether the rewards of activities that the player missed yesterday can be recovered. */
export const checkRecover: ReminderCheck = () => {
  if (gameData.selfPlayerInfo!.xianwei < MIN_RECOVERY_RANK) return undefined
  return { recoverNum: gameData.welfareInfo.resHasBuy === 0 }
}

export const checkVipGift: ReminderCheck = () => {
  const { vipLevel } = gameData.selfPlayerInfo!
  const levels = Array.from({ length: vipLevel }, (_, i) => i + 1)
  return { vipGiftNum: levels.some(level => !gameData.statInfo.vipGetAwardList.has(level)) }
}

/** Whether the next gift for the time online can be claimed. */
export const checkOnline: ReminderCheck = () => ({
  onlineNum: gameData.statInfo.onlineAward_time <= gameData.serverTime.getSystemTimeSec(),
})

/** Whether the player can draw from the lucky treasure, or claim an award for his draws. */
export const checkLuckyTreasure: ReminderCheck = () => {
  const { allTemplates, itemInfoList, welfareInfo } = gameData
  const round = allTemplates.luckyTreasureTemplateList.getInfoById(getTreasureRound())
  if (!round) return undefined
  const canDraw = itemInfoList.getCountByTempId(round.needItemId) > 0
  const isAwardLeft = round.itemList.some(([, , neededDraws = 0], i) => {
    const isClaimed = welfareInfo.getAwardList.includes(i + 1)
    return welfareInfo.luckyTotalNum >= neededDraws && !isClaimed
  })
  return { luckyTreasureNum: canDraw || isAwardLeft }
}

/** Moon festival (中秋): whether the items collected in the event pay for an exchange. */
export const checkZhongQiu: ReminderCheck = ({ activityItemList }) => {
  const page = gameData.allTemplates.exchangeTemplateList.getInfoByShowType(MOON_FESTIVAL_PAGE)
  if (!page) return undefined
  const isPossible = page.exchangeInfoList.some(({ materialIds }) =>
    materialIds.every(([id = 0, , count = 0]) => (activityItemList.get(id) ?? 0) >= count),
  )
  return { zhongQiuNum: isPossible }
}

export const checkHolidaySign: ReminderCheck = () => {
  const { holidayInfo } = gameData
  const isWaiting = [...holidayInfo.holidaySignRecord.values()].includes(CLAIMABLE)
  return { holidaySignNum: isWaiting && holidayInfo.getSignIsShow() }
}

/** Whether an award for today's payments can be claimed. */
export const checkDailyFirstRecharge: ReminderCheck = () => {
  if (!hasLevel(LevelType.dailyFirstRechargeLevel)) return undefined
  const { allTemplates, dailyFirstRechargeInfo } = gameData
  const tiers = allTemplates.dailyFirstRechargeTemplateList.getConditionList()
  return { dailyFirstRechargeNum: tiers.some(tier => dailyFirstRechargeInfo.getClaimState(tier) === 'ready') }
}
