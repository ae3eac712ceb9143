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
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const POINT_AWARDS = 20
const LEVELS_A_ROUND = 6
const CLUB_TASKS = 4

/** What counts for which row of the daily activities; some deeds only with certain ids. */
const counted: readonly (readonly [rowId: number, deed: Deed, fits?: (id: number) => boolean])[] = [
  [1, 'kill'],
  [18, 'task', id => taskType(id) !== CLUB_TASKS],
  [3, 'strengthen'],
  [4, 'copy', id => id === copies.XIUXIAN_COPYID],
  [5, 'copy', id => id === copies.CAILIAO_COPYID],
  [19, 'task', id => taskType(id) === CLUB_TASKS],
  [7, 'duel'],
  [8, 'copy', id => copies.WORLDBOSSPERSON_IDLIST.includes(id)],
  [9, 'seed'],
  [10, 'purchase'],
]

export const bookOf = keep((_role: Role) => ({
  /** How often each was done today, and the boxes that were opened. */
  counts: new Map<number, number>(),
  boxes: new Set<number>(),
  /** Points that buy levels, and those that were bought. */
  points: 0,
  level: 0,
}))

/** Daily deeds earn points, the points open boxes and buy levels, and the levels make stronger. */
export default function addDailyDeeds(world: World) {
  const { ownData } = world
  ownData.addDaily('ACTIVITY_INFO', tellCounts)
  ownData.addDaily('ACTIVITY_AWARD', tellBoxes)
  ownData.addDaily('ACTIVITY_TOTAL', tellLevel)
  world.strengths.push(role => gainsOf(bookOf(role).level))
  world.day.follow(() => {
    for (const role of world.roles.values()) {
      const [book, activity] = [bookOf(role), activityOf(role)]
      book.counts.clear()
      book.boxes.clear()
      Object.assign(activity, { yesterday: activity.today, today: 0 })
    }
  })
  world.done.follow((player, deed, id, count) => {
    const row = counted.find(([, each, fits]) => each === deed && (fits?.(id) ?? true))
    if (row) note(player, row[0], count)
  })
  world.answer(activityBoxRequest, (player, { threshold }) => {
    openBox(player, threshold)
    tellBoxes(player)
  })
  world.answer(lilianRequest, (player, { levels }) => {
    if (rise(player.role, levels)) sendStrength(player)
    tellLevel(player)
  })
  world.spoilt.follow((crane, listener) => {
    Object.assign(bookOf(crane), { points: 700, level: 20 })
    Object.assign(bookOf(listener), { points: 60, level: 4 })
    activityOf(crane).today = 64
    bookOf(crane).counts.set(1, 12).set(3, 3)
  })
}

function gainsOf(level: number) {
  const bands = rowsOf(LilianTemplateInfo)
  const ids = bands[0]!.increments.map(({ id }) => id)
  return sumGrowth(bands, LEVELS_A_ROUND, level).map((value, i) => new PropertyValue(ids[i]!, value))
}

function taskType(taskId: number) {
  return rowsOf(TaskTemplateInfo).find(({ id }) => id === taskId)?.type
}

function note(player: Playing, rowId: number, count: number) {
  const { role } = player
  const row = rowsOf(DailyActivityTemplateInfo).find(({ templateId }) => templateId === rowId)!
  const { counts } = bookOf(role)
  const before = counts.get(rowId) ?? 0
  const gained = Math.min(row.count - before, count)
  if (gained <= 0 || role.self.level < row.level) return
  counts.set(rowId, before + gained)
  activityOf(role).today += gained * row.activity
  bookOf(role).points += gained * row.activity
  tellCounts(player)
  tellBoxes(player)
  tellLevel(player)
}

function openBox(player: Playing, threshold: number) {
  const { role } = player
  const { boxes } = bookOf(role)
  const stage = Math.max(1, role.self.xianwei)
  const row = rowsOf(RankAwardTemplateInfo).find(
    each => each.type === POINT_AWARDS && each.stage === stage && each.minLevel === threshold,
  )
  if (!row || activityOf(role).today < threshold) return player.tip('活跃度不足')
  if (boxes.has(threshold)) return player.tip('奖励已领取')
  const gifts = row.awardList.map(([id, count]): [number, number] => [id!, count!])
  if (give(player, gifts)) boxes.add(threshold)
}

/** As many as he can pay for, and none beyond the present round. */
function rise(role: Role, levels: number) {
  const book = bookOf(role)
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

function tellCounts(player: Playing) {
  const { counts } = bookOf(player.role)
  const left = rowsOf(DailyActivityTemplateInfo).map(({ templateId, count }) => ({
    id: templateId,
    count: count - (counts.get(templateId) ?? 0),
  }))
  const state = filled(ActivityCounts, { counts: left as ActivityCounts['counts'] })
  player.send(ProtocolCodes.ACTIVITY_INFO, out => state.writeTo(out))
}

function tellBoxes(player: Playing) {
  const state = filled(ActivityAwards, {
    boxIds: [...bookOf(player.role).boxes],
    activity: activityOf(player.role).today,
  })
  player.send(ProtocolCodes.ACTIVITY_AWARD, out => state.writeTo(out))
}

function tellLevel(player: Playing) {
  const { points, level } = bookOf(player.role)
  player.send(ProtocolCodes.ACTIVITY_TOTAL, out => filled(LilianState, { points, level }).writeTo(out))
}
