import { sumGrowth } from '../../../src/data/growthCycle'
import { PropertyValue } from '../../../src/data/PropertyValue'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { DailyActivityTemplateInfo } from '../../../src/data/templates/DailyActivityTemplateList'
import { LilianTemplateInfo } from '../../../src/data/templates/LilianTemplateList'
import { RankAwardTemplateInfo } from '../../../src/data/templates/RankAwardTemplateList'
import { TaskTemplateInfo } from '../../../src/data/templates/TaskTemplateList'
import {
  ActivityAwards,
  ActivityCounts,
  activityBoxRequest,
  LilianState,
  lilianRequest,
} from '../../../src/features/events/ActivityInfo'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { activityOf } from '../activity'
import type { Deed } from '../deeds'
import { give } from '../goods'
import { sendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const BOX_AWARD_TYPE = 20
const LEVELS_A_ROUND = 6
const CLUB_TASKS = 4

/** Which deed counts for which row of the daily activities. Some count only with certain ids. */
const countedDeeds: readonly (readonly [rowId: number, deed: Deed, fits?: (id: number) => boolean])[] = [
  [1, 'kill'],
  [18, 'task', id => findTaskType(id) !== CLUB_TASKS],
  [3, 'strengthen'],
  [4, 'copy', id => id === copies.XIUXIAN_COPYID],
  [5, 'copy', id => id === copies.CAILIAO_COPYID],
  [19, 'task', id => findTaskType(id) === CLUB_TASKS],
  [7, 'duel'],
  [8, 'copy', id => copies.WORLDBOSSPERSON_IDLIST.includes(id)],
  [9, 'seed'],
  [10, 'purchase'],
]

export const dailyDeedsOf = perOwner((_role: Role) => ({
  /** How often each was done today, and the boxes that were opened. */
  counts: new Map<number, number>(),
  boxes: new Set<number>(),
  /** Points that can still be spent, and the levels that were bought with them. */
  points: 0,
  level: 0,
}))

/** Daily activities earn points. The points open boxes and buy levels, which make the role stronger. */
export default function addDailyDeeds(world: World) {
  const { loginData } = world
  loginData.addDaily('ACTIVITY_INFO', sendCounts)
  loginData.addDaily('ACTIVITY_AWARD', sendBoxes)
  loginData.addDaily('ACTIVITY_TOTAL', sendLevel)
  world.strengthSources.push(role => gainsOf(dailyDeedsOf(role).level))
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      const { counts, boxes } = dailyDeedsOf(role)
      counts.clear()
      boxes.clear()
      const activity = activityOf(role)
      Object.assign(activity, { yesterday: activity.today, today: 0 })
    }
  })
  world.deedDone.listen((player, deed, id, count) => {
    const row = countedDeeds.find(([, each, fits]) => each === deed && (fits?.(id) ?? true))
    if (row) countDeed(player, row[0], count)
  })
  world.answer(activityBoxRequest, (player, { threshold }) => {
    openBox(player, threshold)
    sendBoxes(player)
  })
  world.answer(lilianRequest, (player, { levels }) => {
    if (buyLevels(player.role, levels)) sendStrength(player)
    sendLevel(player)
  })
  world.veteransCreated.listen((crane, listener) => {
    Object.assign(dailyDeedsOf(crane), { points: 700, level: 20 })
    Object.assign(dailyDeedsOf(listener), { points: 60, level: 4 })
    activityOf(crane).today = 64
    dailyDeedsOf(crane).counts.set(1, 12).set(3, 3)
  })
}

function gainsOf(level: number) {
  const bands = rowsOf(LilianTemplateInfo)
  const ids = bands[0]!.increments.map(({ id }) => id)
  return sumGrowth(bands, LEVELS_A_ROUND, level).map((value, i) => new PropertyValue(ids[i]!, value))
}

function findTaskType(taskId: number) {
  return rowsOf(TaskTemplateInfo).find(({ id }) => id === taskId)?.type
}

function countDeed(player: ActivePlayer, rowId: number, count: number) {
  const { role } = player
  const row = rowsOf(DailyActivityTemplateInfo).find(({ templateId }) => templateId === rowId)!
  const { counts } = dailyDeedsOf(role)
  const before = counts.get(rowId) ?? 0
  const gained = Math.min(row.count - before, count)
  if (gained <= 0 || role.self.level < row.level) return
  counts.set(rowId, before + gained)
  activityOf(role).today += gained * row.activity
  dailyDeedsOf(role).points += gained * row.activity
  sendCounts(player)
  sendBoxes(player)
  sendLevel(player)
}

function openBox(player: ActivePlayer, threshold: number) {
  const { role } = player
  const { boxes } = dailyDeedsOf(role)
  const stage = Math.max(1, role.self.xianwei)
  const row = rowsOf(RankAwardTemplateInfo).find(
    each => each.type === BOX_AWARD_TYPE && each.stage === stage && each.minLevel === threshold,
  )
  if (!row || activityOf(role).today < threshold) return player.tip('活跃度不足')
  if (boxes.has(threshold)) return player.tip('奖励已领取')
  const gifts = row.awardList.map(([id, count]): [number, number] => [id!, count!])
  if (give(player, gifts)) boxes.add(threshold)
}

/** Buys levels as far as the points go, but none beyond the present round. Returns whether it bought any. */
function buyLevels(role: Role, levels: number) {
  const book = dailyDeedsOf(role)
  const before = book.level
  const last = before - (before % LEVELS_A_ROUND) + LEVELS_A_ROUND
  for (let i = 0; i < levels && book.level < last; i++) {
    const row = rowsOf(LilianTemplateInfo).find(({ maxLevel }) => maxLevel > book.level)
    if (!row || book.points < row.needLilian) break
    book.points -= row.needLilian
    book.level++
  }
  return book.level > before
}

function sendCounts(player: ActivePlayer) {
  const { counts } = dailyDeedsOf(player.role)
  const left = rowsOf(DailyActivityTemplateInfo).map(({ templateId, count }) => ({
    id: templateId,
    count: count - (counts.get(templateId) ?? 0),
  }))
  const state = filled(ActivityCounts, { counts: left as ActivityCounts['counts'] })
  player.send(ProtocolCodes.ACTIVITY_INFO, out => state.writeTo(out))
}

function sendBoxes(player: ActivePlayer) {
  const state = filled(ActivityAwards, {
    boxIds: [...dailyDeedsOf(player.role).boxes],
    activity: activityOf(player.role).today,
  })
  player.send(ProtocolCodes.ACTIVITY_AWARD, out => state.writeTo(out))
}

function sendLevel(player: ActivePlayer) {
  const { points, level } = dailyDeedsOf(player.role)
  player.send(ProtocolCodes.ACTIVITY_TOTAL, out => filled(LilianState, { points, level }).writeTo(out))
}
