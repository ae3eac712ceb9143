import { FeiXianTemplateInfo } from '../../../src/data/templates/FeiXianTemplateList'
import { goalRequest, goalsReply } from '../../../src/features/welfare/openMessages'
import { goalKinds } from '../../content/goals'
import { claim } from '../claims'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const DAY = 86400
const DAY_AWARD = 1
/** So many goals of a day bring its own award. */
const ENOUGH = 4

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

function takeGoal(player: Playing, type: number) {
  const { role } = player
  const { goals } = stateOf(role)
  const row = rowsOf(FeiXianTemplateInfo).find(row => row.type === type)
  const isReached = row && row.days <= ageOf(role) && countOf(role, type) >= row.condition
  claim(player, {
    refusal: (!isReached && '未达到领取条件') || (goals.has(type) && '已领取'),
    gifts: row?.typeAwardList ?? [],
    take: () => goals.add(type),
    tell: sendProgress,
  })
}

function takeDay(player: Playing, day: number) {
  const { role } = player
  const { goals, days } = stateOf(role)
  const rows = rowsOf(FeiXianTemplateInfo).filter(row => row.days === day)
  const claimed = rows.filter(({ type }) => goals.has(type)).length
  claim(player, {
    refusal: (claimed < ENOUGH && '未达到领取条件') || (days.has(day) && '已领取'),
    gifts: rows[ENOUGH - 1]?.awardList ?? [],
    take: () => days.add(day),
    tell: sendProgress,
  })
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
