import { FeiXianTemplateInfo } from '../../../src/data/templates/FeiXianTemplateList'
import { goalRequest, goalsReply } from '../../../src/features/welfare/openMessages'
import { goalKinds } from '../../content/goals'
import { claim } from '../claims'
import { sendLetter } from '../letters'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sumUp } from './copies/awards'

const DAY = 86400
const DAY_AWARD_KIND = 1
/** A day's own award needs this many of its goals. */
const GOALS_FOR_DAY_AWARD = 4
const DAYS = [1, 2, 3, 4, 5, 6, 7]

/** What the role has done, its claimed goals and days, and the progress that the client has been told. */
const stateOf = perOwner((_role: Role) => ({
  kills: 0,
  strengthened: 0,
  goals: new Set<number>(),
  days: new Set<number>(),
  told: new Map<number, number>(),
}))

/** Goals for a role's first seven days. */
export default function addGoals(world: World) {
  world.loginData.addDaily('FEIXIAN_INFO_UPDATE', player => {
    stateOf(player.role).told.clear()
    sendProgress(player)
  })
  world.deedDone.listen((player, deed, _id, count) => {
    const state = stateOf(player.role)
    if (deed === 'kill') state.kills += count
    else if (deed === 'strengthen') state.strengthened += count
    else return
    sendProgress(player)
  })
  world.strengthChanged.listen(sendProgress)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) if (dayOfRole(role) === DAYS.length + 1) mailUnclaimed(role)
  })
  world.answer(goalRequest, (player, { kind, value }) => {
    if (kind === DAY_AWARD_KIND) claimDayAward(player, value)
    else claimGoal(player, value)
  })
}

function countProgress(role: Role, type: number) {
  const { kills, strengthened } = stateOf(role)
  const { level, combat } = role.self
  const counts = { level, combat, strengthened, kills }
  const kind = goalKinds[Math.floor(type / 10) - 1]
  return kind ? counts[kind] : 0
}

/** The day on which the role was made is day 1. */
function dayOfRole({ world, createTime }: Role) {
  return (world.calendar.midnight() - world.calendar.midnight(createTime)) / DAY + 1
}

function isReached(role: Role, { type, days, condition }: FeiXianTemplateInfo) {
  return days <= dayOfRole(role) && countProgress(role, type) >= condition
}

function claimGoal(player: ActivePlayer, type: number) {
  const { role } = player
  const { goals } = stateOf(role)
  const row = rowsOf(FeiXianTemplateInfo).find(row => row.type === type)
  claim(player, {
    refusal: ((!row || !isReached(role, row)) && '未达到领取条件') || (goals.has(type) && '已领取'),
    gifts: row?.typeAwardList ?? [],
    markClaimed: () => goals.add(type),
    sendState: sendProgress,
  })
}

function claimDayAward(player: ActivePlayer, day: number) {
  const { role } = player
  const { days } = stateOf(role)
  const award = findDayAward(role, day)
  claim(player, {
    refusal: (!award && '未达到领取条件') || (days.has(day) && '已领取'),
    gifts: award ?? [],
    markClaimed: () => days.add(day),
    sendState: sendProgress,
  })
}

/** Undefined until enough goals of the day are claimed. */
function findDayAward(role: Role, day: number) {
  const { goals } = stateOf(role)
  const rows = rowsOf(FeiXianTemplateInfo).filter(row => row.days === day)
  const claimed = rows.filter(({ type }) => goals.has(type)).length
  return claimed >= GOALS_FOR_DAY_AWARD ? rows[GOALS_FOR_DAY_AWARD - 1].awardList : undefined
}

/** After the first week the window is gone, so the awards that were reached and not claimed come by mail. */
function mailUnclaimed(role: Role) {
  const { goals, days } = stateOf(role)
  const reached = rowsOf(FeiXianTemplateInfo).filter(row => !goals.has(row.type) && isReached(role, row))
  for (const { type } of reached) goals.add(type)
  const daysLeft = DAYS.filter(day => !days.has(day) && findDayAward(role, day))
  for (const day of daysLeft) days.add(day)
  const gifts = [
    ...reached.flatMap(row => row.typeAwardList),
    ...daysLeft.flatMap(day => findDayAward(role, day) ?? []),
  ]
  if (gifts.length === 0) return
  const text = '修行首周已结束，尚未领取的奖励随信附上。'
  sendLetter(role, { title: '飞仙成尊', text, gifts: sumUp(gifts) })
}

/** Sends only the counts that have changed, since this is called often during a fight. */
function sendProgress(player: ActivePlayer) {
  const { role } = player
  const { told, goals, days } = stateOf(role)
  const all = rowsOf(FeiXianTemplateInfo).map(({ type }) => ({ type, count: countProgress(role, type) }))
  const conditions = all.filter(({ type, count }) => told.get(type) !== count)
  for (const { type, count } of conditions) told.set(type, count)
  player.post(goalsReply, { conditions, days: [...days], types: [...goals] })
}
