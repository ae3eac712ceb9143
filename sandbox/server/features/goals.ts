import { FeiXianTemplateInfo } from '../../../src/data/templates/FeiXianTemplateList'
import { goalRequest, goalsReply } from '../../../src/features/welfare/openMessages'
import { goalKinds } from '../../content/goals'
import { claim } from '../claims'
import { keep } from '../keep'
import { sendLetter } from '../letters'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sumUp } from './copies/awards'

const DAY = 86400
const DAY_AWARD = 1
/** So many goals of a day bring its own award. */
const ENOUGH = 4
const DAYS = [1, 2, 3, 4, 5, 6, 7]

/** What he did, which goals and which days he has claimed, and how far he knows that he is. */
const stateOf = keep((_role: Role) => ({
  kills: 0,
  strengthened: 0,
  goals: new Set<number>(),
  days: new Set<number>(),
  told: new Map<number, number>(),
}))

/** What a role should reach in its first seven days. */
export default function addGoals(world: World) {
  world.ownData.addDaily('FEIXIAN_INFO_UPDATE', player => {
    stateOf(player.role).told.clear()
    sendProgress(player)
  })
  world.done.follow((player, deed, _id, count) => {
    const state = stateOf(player.role)
    if (deed === 'kill') state.kills += count
    else if (deed === 'strengthen') state.strengthened += count
    else return
    sendProgress(player)
  })
  world.stronger.follow(sendProgress)
  world.day.follow(() => {
    for (const role of world.roles.values()) if (ageOf(role) === DAYS.length + 1) sendRest(role)
  })
  world.answer(goalRequest, (player, { kind, value }) => {
    if (kind === DAY_AWARD) takeDay(player, value)
    else takeGoal(player, value)
  })
}

function countOf(role: Role, type: number) {
  const { kills, strengthened } = stateOf(role)
  const { level, combat } = role.self
  const counts = { level, combat, strengthened, kills }
  const kind = goalKinds[Math.floor(type / 10) - 1]
  return kind ? counts[kind] : 0
}

/** Of his days, the one on which he was made is the first. */
function ageOf({ world, createTime }: Role) {
  return (world.calendar.midnight() - world.calendar.midnight(createTime)) / DAY + 1
}

function isReached(role: Role, { type, days, condition }: FeiXianTemplateInfo) {
  return days <= ageOf(role) && countOf(role, type) >= condition
}

function takeGoal(player: Playing, type: number) {
  const { role } = player
  const { goals } = stateOf(role)
  const row = rowsOf(FeiXianTemplateInfo).find(row => row.type === type)
  claim(player, {
    refusal: ((!row || !isReached(role, row)) && '未达到领取条件') || (goals.has(type) && '已领取'),
    gifts: row?.typeAwardList ?? [],
    take: () => goals.add(type),
    tell: sendProgress,
  })
}

function takeDay(player: Playing, day: number) {
  const { role } = player
  const { days } = stateOf(role)
  const award = findDayAward(role, day)
  claim(player, {
    refusal: (!award && '未达到领取条件') || (days.has(day) && '已领取'),
    gifts: award ?? [],
    take: () => days.add(day),
    tell: sendProgress,
  })
}

/** Once he has claimed enough of its goals. */
function findDayAward(role: Role, day: number) {
  const { goals } = stateOf(role)
  const rows = rowsOf(FeiXianTemplateInfo).filter(row => row.days === day)
  const claimed = rows.filter(({ type }) => goals.has(type)).length
  return claimed >= ENOUGH ? rows[ENOUGH - 1]!.awardList : undefined
}

/** With his first week the window is gone: he has reached this, and not taken it. */
function sendRest(role: Role) {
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

/** Only what is new of the progress: who fights hears of it often. */
function sendProgress(player: Playing) {
  const { role } = player
  const { told, goals, days } = stateOf(role)
  const all = rowsOf(FeiXianTemplateInfo).map(({ type }) => ({ type, count: countOf(role, type) }))
  const conditions = all.filter(({ type, count }) => told.get(type) !== count)
  for (const { type, count } of conditions) told.set(type, count)
  player.post(goalsReply, { conditions, days: [...days], types: [...goals] })
}
