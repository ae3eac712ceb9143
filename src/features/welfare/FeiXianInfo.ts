import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { FeiXianTemplateInfo } from '../../data/templates/FeiXianTemplateList'
import type { ByteArray } from '../../net/ByteArray'
import type { Claim } from '../../ui/common/showClaim'
import { goalsReply } from './openMessages'

const WEEK = 7
/** So many goals of a day bring its own award. */
const ENOUGH = 4

/** How far the player has come with the goals of the first week. */
export class FeiXianInfo extends EventDispatcher {
  /** Progress by goal type. */
  readonly conditionList = new Map<number, number>()
  /** The days whose page award is claimed. */
  readonly viewGetAward = new Set<number>()
  /** The goal types whose award is claimed. */
  readonly itemGetAward = new Set<number>()

  setData(data: ByteArray) {
    const { conditions, days, types } = goalsReply.read(data)
    for (const { type, count } of conditions) this.conditionList.set(type, count)
    for (const day of days) this.viewGetAward.add(day)
    for (const type of types) this.itemGetAward.add(type)
    this.tell(EventNames.playerInfo_feiXianInfo_Update)
  }

  /** Some goals stand on a day's page only when that is the right day of the week. */
  getGoals(day: number) {
    const { allTemplates, serverTime, selfPlayerInfo } = gameData
    const created = (selfPlayerInfo?.createRoleTime ?? 0) / 1000
    const weekDay = (serverTime.getZoneDate(created).getUTCDay() + day - 1) % WEEK || WEEK
    const goals = allTemplates.feiXianTemplateList.infoList.get(day) ?? []
    return goals.filter(({ weeks }) => weeks === 0 || weeks === weekDay)
  }

  /** 100 once it is reached. */
  getPercent({ type, condition }: FeiXianTemplateInfo) {
    return Math.min(100, Math.floor(((this.conditionList.get(type) ?? 0) * 100) / condition))
  }

  getClaim(goal: FeiXianTemplateInfo): Claim {
    if (this.getPercent(goal) < 100) return 'closed'
    return this.itemGetAward.has(goal.type) ? 'taken' : 'ready'
  }

  /** Of the award for a whole day. */
  getDayClaim(day: number): Claim {
    if (this.viewGetAward.has(day)) return 'taken'
    const claimed = this.getGoals(day).filter(({ type }) => this.itemGetAward.has(type))
    return claimed.length >= ENOUGH ? 'ready' : 'closed'
  }

  clearData() {
    this.conditionList.clear()
    this.viewGetAward.clear()
    this.itemGetAward.clear()
  }
}
