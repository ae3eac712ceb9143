import { FeiXianTemplateInfo } from '../../../src/data/templates/FeiXianTemplateList'
import { GoalReward, goalRewardRequest, goalsReply } from '../../../src/features/welfare/openMessages'
import { goalKinds } from '../../content/goals'
import { DAY } from '../Clock'
import { claim } from '../claims'
import { sumUp } from '../goods'
import { sendMail } from '../mails'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

/** The award of a day needs this many of its goals. */
const GOALS_FOR_DAY_AWARD = 4
const GOAL_DAYS = [1, 2, 3, 4, 5, 6, 7]

const goalProgressOf = perOwner((_role: Role) => ({
  kills: 0,
  /** How often the role has strengthened equipment. */
  strengthened: 0,
  /** The claimed goals, by type. */
  claimedGoals: new Set<number>(),
  claimedDays: new Set<number>(),
  /** The role's progress towards each goal as the client was last told it, by goal type. */
  sentCounts: new Map<number, number>(),
}))

/** Goals for a role's first seven days. */
export default function addGoals(world: World) {
  world.loginData.addDaily('FEIXIAN_INFO_UPDATE', player => {
    goalProgressOf(player.role).sentCounts.clear()
    sendProgress(player)
  })
  world.actionDone.listen((player, action, _id, count) => {
    const progress = goalProgressOf(player.role)
    if (action === 'kill') progress.kills += count
    else if (action === 'strengthen') progress.strengthened += count
    else return
    sendProgress(player)
  })
  world.strengthChanged.listen(sendProgress)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      const isWeekOver = getAgeInDays(role) === GOAL_DAYS.length + 1
      if (isWeekOver) mailUnclaimedAwards(role)
    }
  })
  world.answer(goalRewardRequest, (player, { kind, value }) => {
    if (kind === GoalReward.wholeDay) claimDayAward(player, value)
    else claimGoal(player, value)
  })
}

/** 1 on the day on which the role was created. */
function getAgeInDays({ world, createTime }: Role) {
  const { calendar } = world
  return (calendar.midnight() - calendar.midnight(createTime)) / DAY + 1
}

/** The tens digit of a goal's type says what it counts. */
function countProgress(role: Role, goalType: number) {
  const { kills, strengthened } = goalProgressOf(role)
  const { level, combat } = role.self
  const kind = goalKinds[Math.floor(goalType / 10) - 1]
  return { level, combat, strengthened, kills }[kind]
}

// ---- awards

function claimGoal(player: ActivePlayer, type: number) {
  const { role } = player
  const { claimedGoals } = goalProgressOf(role)
  const row = rowsOf(FeiXianTemplateInfo).find(row => row.type === type)
  const isRowReached = row !== undefined && isGoalReached(role, row)
  claim(player, {
    refusal: (!isRowReached && '未达到领取条件') || (claimedGoals.has(type) && '已领取'),
    gifts: row?.typeAwardList ?? [],
    markClaimed: () => claimedGoals.add(type),
    sendState: sendProgress,
  })
}

function isGoalReached(role: Role, { type, days: firstDay, condition }: FeiXianTemplateInfo) {
  return getAgeInDays(role) >= firstDay && countProgress(role, type) >= condition
}

function claimDayAward(player: ActivePlayer, day: number) {
  const { role } = player
  const { claimedDays } = goalProgressOf(role)
  const award = findDayAward(role, day)
  claim(player, {
    refusal: (!award && '未达到领取条件') || (claimedDays.has(day) && '已领取'),
    gifts: award ?? [],
    markClaimed: () => claimedDays.add(day),
    sendState: sendProgress,
  })
}

/**
 * The award for a whole day, or undefined until enough goals of the day are claimed. All its goals name the same award.
 */
function findDayAward(role: Role, day: number) {
  const { claimedGoals } = goalProgressOf(role)
  const goals = rowsOf(FeiXianTemplateInfo).filter(({ days }) => days === day)
  const claimedCount = goals.filter(({ type }) => claimedGoals.has(type)).length
  return claimedCount >= GOALS_FOR_DAY_AWARD ? goals[0].awardList : undefined
}

/**
 * Mails the unclaimed awards of goals that the role has reached. After the role's first week the panel no longer opens.
 */
function mailUnclaimedAwards(role: Role) {
  const { claimedGoals, claimedDays } = goalProgressOf(role)
  const goals = rowsOf(FeiXianTemplateInfo).filter(
    row => !claimedGoals.has(row.type) && isGoalReached(role, row),
  )
  // Claimed goals count towards the award of their day, so they are marked before these awards are looked up.
  for (const { type } of goals) claimedGoals.add(type)
  const days = GOAL_DAYS.filter(day => !claimedDays.has(day) && findDayAward(role, day))
  for (const day of days) claimedDays.add(day)
  const gifts = [
    ...goals.flatMap(row => row.typeAwardList),
    ...days.flatMap(day => findDayAward(role, day) ?? []),
  ]
  if (gifts.length === 0) return
  const text = '修行首周已结束，尚未领取的奖励随信附上。'
  sendMail(role, { title: '飞仙成尊', text, gifts: sumUp(gifts) })
}

/** Sends only the counts that have changed, since this is called often during a fight. */
function sendProgress(player: ActivePlayer) {
  const { role } = player
  const { sentCounts, claimedGoals, claimedDays } = goalProgressOf(role)
  const conditions = rowsOf(FeiXianTemplateInfo)
    .map(({ type }) => ({ type, count: countProgress(role, type) }))
    .filter(({ type, count }) => sentCounts.get(type) !== count)
  for (const { type, count } of conditions) sentCounts.set(type, count)
  player.post(goalsReply, { conditions, days: [...claimedDays], types: [...claimedGoals] })
}
