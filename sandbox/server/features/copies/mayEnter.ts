import { TimedEvent } from '../../../../src/data/TimedEvent'
import { copies } from '../../../content/copies'
import { pledgesOf } from '../../bonds'
import type { Role } from '../../Role'
import { findCopy } from './CopyBook'
import { priceOf } from './prices'

const { XIANYUAN_COPYID, JIEYI_COPYID, TGXS_COPYID } = copies

/** Refusals for which the answer to an invitation has a code. */
export const Refusal = { inCopy: '当前场景不能传送', noEntries: '副本次数不足' } as const

/** Whether a role can enter a copy at this moment, alone or with others. Missions count from 0. */
export function mayEnter(role: Role, copyId: number, mission: number) {
  return findRefusal(role, copyId, mission) === undefined
}

/** The reason why the role cannot enter, as its player reads it, or undefined if it can. */
export function findRefusal(role: Role, copyId: number, mission: number) {
  const hindrance = findRefusalIgnoringEntries(role, copyId, mission)
  return hindrance ?? (priceOf(role, copyId) === undefined ? Refusal.noEntries : undefined)
}

/** Like `findRefusal`, but for copies that can be entered without an entry left, such as the player's own bounty. */
export function findRefusalIgnoringEntries(role: Role, copyId: number, mission: number) {
  const { self, world } = role
  const hero = world.findHero(role.id)
  if (hero?.assignedZone?.copyId) return Refusal.inCopy
  if (hero?.isDead) return '死亡状态无法进入副本'
  if (!hero?.zone) return '现在无法进入该副本'
  if (copyId === TGXS_COPYID && !world.calendar.findOpenEvent(TimedEvent.bounties)) return '活动尚未开启'
  const row = findCopy(copyId).missions[mission]
  if (!row) return '今日已全部通关'
  if (self.level < row.needLevel) return `${row.needLevel}级可进入`
  if (self.xianwei < row.needXianwei) return '仙位不足'
  // A wedding ring or an oath token is enough: players keep it when the bond ends.
  const { marriage, oath } = pledgesOf(role)
  if (copyId === XIANYUAN_COPYID && marriage.grade === 0) return '未结缘无法进入该副本'
  if (copyId === JIEYI_COPYID && oath.grade === 0) return '未结义无法进入该副本'
  return undefined
}
