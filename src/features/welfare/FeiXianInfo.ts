import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { FeiXianTemplateInfo } from '../../data/templates/FeiXianTemplateList'
import type { ByteArray } from '../../net/ByteArray'
import type { ClaimState } from '../../ui/common/showClaim'
import { goalsReply } from './openMessages'

const DAYS_PER_WEEK = 7
/** The reward for a whole day requires this many claimed goals. */
const GOALS_FOR_DAY_REWARD = 4

/** The goals of a role's first week (飞仙): the player's progress and what he has claimed. */
export class FeiXianInfo extends EventDispatcher {
  /** The player's progress, by goal type. */
  readonly conditionList = new Map<number, number>()
  /** The days whose reward for the whole day is claimed. */
  readonly viewGetAward = new Set<number>()
  /** The goal types whose reward is claimed. */
  readonly itemGetAward = new Set<number>()

  setData(data: ByteArray) {
    const { conditions, days, types } = goalsReply.read(data)
    for (const { type, count } of conditions) this.conditionList.set(type, count)
    for (const day of days) this.viewGetAward.add(day)
    for (const type of types) this.itemGetAward.add(type)
    this.tell(EventNames.playerInfo_feiXianInfo_Update)
  }

  /** The goals on a day's page. Some are only offered if that day is a certain weekday. */
  getGoals(day: number) {
    const goals = gameData.allTemplates.feiXianTemplateList.infoList.get(day) ?? []
    const weekDay = getWeekDay(day)
    return goals.filter(({ weeks }) => weeks === 0 || weeks === weekDay)
  }

  /** The progress in percent; 100 when the goal is reached. */
  getPercent({ type, condition }: FeiXianTemplateInfo) {
    const progress = this.conditionList.get(type) ?? 0
    return Math.min(100, Math.floor((progress * 100) / condition))
  }

  getClaimState(goal: FeiXianTemplateInfo): ClaimState {
    if (this.getPercent(goal) < 100) return 'unearned'
    return this.itemGetAward.has(goal.type) ? 'claimed' : 'ready'
  }

  /** Whether the reward for the whole day can be claimed. */
  getDayClaimState(day: number): ClaimState {
    if (this.viewGetAward.has(day)) return 'claimed'
    const claimed = this.getGoals(day).filter(({ type }) => this.itemGetAward.has(type))
    return claimed.length >= GOALS_FOR_DAY_REWARD ? 'ready' : 'unearned'
  }

  clearData() {
    this.conditionList.clear()
    this.viewGetAward.clear()
    this.itemGetAward.clear()
  }
}

/** The weekday of a day in the role's first week, from 1 (Monday) to 7 (Sunday). */
function getWeekDay(day: number) {
  const { serverTime, selfPlayerInfo } = gameData
  const createdAt = (selfPlayerInfo?.createRoleTime ?? 0) / 1000
  const firstWeekDay = serverTime.getZoneDate(createdAt).getUTCDay()
  // `Date` counts Sunday as 0.
  return (firstWeekDay + day - 1) % DAYS_PER_WEEK || 7
}
