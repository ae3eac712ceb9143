import { sumGains } from '../../../src/data/growthCycle'
import { PropertyValue } from '../../../src/data/PropertyValue'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { DailyActivityTemplateInfo } from '../../../src/data/templates/DailyActivityTemplateList'
import { LilianTemplateInfo } from '../../../src/data/templates/LilianTemplateList'
import { RankAwardTemplateInfo, RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { TaskTemplateInfo, TaskType } from '../../../src/data/templates/TaskTemplateList'
import {
  ActivityAwards,
  ActivityCounts,
  activityBoxRequest,
  buyActivityLevelsRequest,
  LilianState,
} from '../../../src/features/events/ActivityInfo'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { activityOf } from '../activity'
import { mailUnclaimed } from '../claims'
import { give } from '../goods'
import { updateAndSendStrength } from '../growth'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { PlayerAction } from '../playerActions'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

/** Each level raises one of six properties, in turn. After a round of six levels all of them have been raised. */
const LEVELS_PER_ROUND = 6

interface CountedAction {
  /** The row of the table `DailyActivityTemplateInfo` for which the action counts. */
  rowId: number
  action: PlayerAction
  /**
   * Whether the action counts if it was done with this object, such as the copy of this id. By default it always
   * counts.
   */
  fits?: (id: number) => boolean
}

const isClubTask = (id: number) => findTaskType(id) === TaskType.club

const countedActions: readonly CountedAction[] = [
  { rowId: 1, action: 'kill' },
  { rowId: 18, action: 'task', fits: id => !isClubTask(id) },
  { rowId: 19, action: 'task', fits: isClubTask },
  { rowId: 3, action: 'strengthen' },
  { rowId: 4, action: 'copy', fits: id => id === copies.XIUXIAN_COPYID },
  { rowId: 5, action: 'copy', fits: id => id === copies.CAILIAO_COPYID },
  { rowId: 8, action: 'copy', fits: id => copies.WORLDBOSSPERSON_IDLIST.includes(id) },
  { rowId: 7, action: 'duel' },
  { rowId: 9, action: 'seed' },
  { rowId: 10, action: 'purchase' },
]

export const dailyActivityOf = perOwner((_role: Role) => ({
  /** How often each activity was done today, by row id. */
  counts: new Map<number, number>(),
  /** The boxes that were opened today, by the points that they need. */
  boxes: new Set<number>(),
  /** Points that can still be spent on levels. */
  points: 0,
  /** The levels that were bought with points. */
  level: 0,
}))

/** Daily activities earn points. The points open boxes and buy levels, which make the role stronger. */
export default function addDailyActivity(world: World) {
  const { loginData } = world
  loginData.addDaily('ACTIVITY_INFO', sendCounts)
  loginData.addDaily('ACTIVITY_AWARD', sendActivityBoxes)
  loginData.addDaily('ACTIVITY_TOTAL', sendActivityLevel)
  world.strengthSources.push(role => listProperties(dailyActivityOf(role).level))
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      mailUnclaimedBoxes(role)
      const { counts, boxes } = dailyActivityOf(role)
      counts.clear()
      boxes.clear()
      const activity = activityOf(role)
      Object.assign(activity, { yesterday: activity.today, today: 0 })
    }
  })
  world.actionDone.listen((player, action, id, count) => {
    const counted = countedActions.find(each => each.action === action && (each.fits?.(id) ?? true))
    if (counted) countAction(player, counted.rowId, count)
  })
  world.answer(activityBoxRequest, (player, { threshold }) => {
    openActivityBox(player, threshold)
    sendActivityBoxes(player)
  })
  world.answer(buyActivityLevelsRequest, (player, { levels }) => {
    if (buyLevels(player.role, levels)) updateAndSendStrength(player)
    sendActivityLevel(player)
  })
  world.veteransCreated.listen((veteran, youngerVeteran) => {
    Object.assign(dailyActivityOf(veteran), { points: 700, level: 20 })
    Object.assign(dailyActivityOf(youngerVeteran), { points: 60, level: 4 })
    activityOf(veteran).today = 64
    dailyActivityOf(veteran).counts.set(1, 12).set(3, 3)
  })
}

/** The properties that the bought levels give. */
function listProperties(level: number) {
  const rows = rowsOf(LilianTemplateInfo)
  const propertyIds = rows[0].gainsByProperty.map(({ id }) => id)
  const values = sumGains(rows, LEVELS_PER_ROUND, level)
  return values.map((value, i) => new PropertyValue(propertyIds[i], value))
}

function findTaskType(taskId: number) {
  return rowsOf(TaskTemplateInfo).find(({ id }) => id === taskId)?.type
}

function countAction(player: ActivePlayer, rowId: number, count: number) {
  const { role } = player
  const row = rowsOf(DailyActivityTemplateInfo).find(({ templateId }) => templateId === rowId)!
  const activity = dailyActivityOf(role)
  const before = activity.counts.get(rowId) ?? 0
  const counted = Math.min(row.count - before, count)
  if (counted <= 0 || role.self.level < row.level) return
  const points = counted * row.activity
  activity.counts.set(rowId, before + counted)
  activity.points += points
  activityOf(role).today += points
  sendCounts(player)
  sendActivityBoxes(player)
  sendActivityLevel(player)
}

/** The boxes of a day. Their contents depend on the immortal rank, and `minLevel` is the points that they need. */
function listBoxes({ self }: Role) {
  const stage = Math.max(1, self.xianwei)
  return rowsOf(RankAwardTemplateInfo).filter(
    row => row.type === RankAwardType.dailyActivities && row.stage === stage,
  )
}

function openActivityBox(player: ActivePlayer, threshold: number) {
  const { role } = player
  const { boxes } = dailyActivityOf(role)
  const row = listBoxes(role).find(({ minLevel }) => minLevel === threshold)
  if (!row || activityOf(role).today < threshold) return player.tip('活跃度不足')
  if (boxes.has(threshold)) return player.tip('奖励已领取')
  const gifts = row.awardList.map(([id, count]): Gift => [id, count])
  if (give(player, gifts)) boxes.add(threshold)
}

/** Mails the boxes that the role has reached today and not opened. */
function mailUnclaimedBoxes(role: Role) {
  const { boxes } = dailyActivityOf(role)
  const unclaimed = listBoxes(role).filter(
    ({ minLevel }) => minLevel <= activityOf(role).today && !boxes.has(minLevel),
  )
  const gifts = unclaimed.flatMap(({ awardList }) => awardList.map(([id, count]): Gift => [id, count]))
  mailUnclaimed(role, { title: '历练', rewards: '活跃宝箱', gifts })
}

/** Buys up to `count` levels, as far as the points go and the round lasts. Returns whether it bought any. */
function buyLevels(role: Role, count: number) {
  const activity = dailyActivityOf(role)
  const before = activity.level
  const lastOfRound = before - (before % LEVELS_PER_ROUND) + LEVELS_PER_ROUND
  const last = Math.min(before + count, lastOfRound)
  while (activity.level < last) {
    const row = rowsOf(LilianTemplateInfo).find(({ maxLevel }) => maxLevel > activity.level)
    if (!row || activity.points < row.needLilian) break
    activity.points -= row.needLilian
    activity.level++
  }
  return activity.level > before
}

/** Sends how often each activity still counts today. */
function sendCounts(player: ActivePlayer) {
  const { counts } = dailyActivityOf(player.role)
  const left = rowsOf(DailyActivityTemplateInfo).map(({ templateId, count }) => ({
    id: templateId,
    count: count - (counts.get(templateId) ?? 0),
  }))
  const state = filled(ActivityCounts, { counts: left as ActivityCounts['counts'] })
  player.send(ProtocolCodes.ACTIVITY_INFO, out => state.writeTo(out))
}

function sendActivityBoxes(player: ActivePlayer) {
  const state = filled(ActivityAwards, {
    claimedThresholds: [...dailyActivityOf(player.role).boxes],
    activity: activityOf(player.role).today,
  })
  player.send(ProtocolCodes.ACTIVITY_AWARD, out => state.writeTo(out))
}

function sendActivityLevel(player: ActivePlayer) {
  const { points, level } = dailyActivityOf(player.role)
  player.send(ProtocolCodes.ACTIVITY_TOTAL, out => filled(LilianState, { points, level }).writeTo(out))
}
