import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TaskTemplateInfo, TaskType } from '../../../src/data/templates/TaskTemplateList'
import * as messages from '../../../src/features/tasks/taskMessages'
import { message } from '../../../src/net/message'
import { filled, i8, i32, list, tuple } from '../../../src/net/wire'
import { items, titleId } from '../../content/ids'
import { TaskCondition } from '../../content/tasks'
import { clubsOf } from '../clubs'
import { deliver, give, pay } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { type OpenTask, tasksOf } from '../TaskBook'
import { grantTitle } from '../titles'
import type { World } from '../World'
import { CopyInstance } from '../world/CopyInstance'

const { TaskChange } = messages
/** The chains of tasks that begin again every day. */
const DAILY_CHAINS: readonly number[] = [TaskType.ring, TaskType.club]

/** Sent when the day's last ring task or club task is done: the type of the tasks, and the awards. */
const dailyCompletionReply = message(ProtocolCodes.TASK_CLUB_DAILY_COMPLETE, {
  type: i8,
  awards: list(i8, tuple(i32, i32)),
})
/**
 * From this level on, ring tasks earn the title of an explorer. At lower levels the window that shows a new title would
 * interrupt the story.
 */
const MIN_EXPLORER_LEVEL = 45
const DAILY_COMPLETION_AWARDS: readonly Gift[] = [
  [items.experience, 5000],
  [items.copper, 50000],
  [items.boundDiamond, 20],
  [items.honour, 100],
]

/** Accepts, counts and rewards the tasks of each role. */
export default function addTasks(world: World) {
  world.loginData.add('TASK_UPDATE', sendAllTasks)
  world.answer(messages.acceptRequest, (player, { taskId }) => acceptTask(player, taskId))
  world.answer(messages.submitRequest, (player, { taskId }) => {
    const task = tasksOf(player.role).find(taskId)
    if (task?.missing.every(count => count <= 0)) submit(player, task)
  })
  world.answer(messages.missingCountRequest, (player, { taskId, missing }) => {
    const task = tasksOf(player.role).find(taskId)
    if (task?.row.condition !== TaskCondition.countedByClient || task.missing[0] === missing) return
    task.missing[0] = Math.max(0, missing)
    sendTask(player, task)
  })
  world.answer(messages.quickFinishRequest, quickFinish)
  world.actionDone.listen((player, action, id, count) => {
    const isInCopy = player.hero.zone instanceof CopyInstance
    for (const task of tasksOf(player.role).countAction(action, id, count, isInCopy)) sendTask(player, task)
  })
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      for (const groupId of DAILY_CHAINS) tasksOf(role).restartChain(groupId)
    }
    for (const player of world.activePlayers()) beginDay(player)
  })
  addClubTasks(world)
  world.veteransCreated.listen((veteran, youngerVeteran) => {
    for (const role of [veteran, youngerVeteran]) skipStory(role)
  })
}

function acceptTask(player: ActivePlayer, taskId: number) {
  const task = tasksOf(player.role).accept(taskId)
  if (task) sendTask(player, task, TaskChange.accepted)
}

/** Accepts the first tasks of a new day, since the client does not ask for them. */
function beginDay(player: ActivePlayer) {
  sendChainReset(player, DAILY_CHAINS)
  for (const { id, type, preTaskIds } of rowsOf(TaskTemplateInfo)) {
    const isFirstOfChain = preTaskIds.length === 0
    if (isFirstOfChain && DAILY_CHAINS.includes(type)) acceptTask(player, id)
  }
}

/** Club tasks that were done today stay done, whichever club the player joins next. */
function addClubTasks(world: World) {
  clubsOf(world).memberLeft.listen(role => {
    tasksOf(role).openTasks.delete(TaskType.club)
    const player = world.findPlayer(role.id)
    if (player) sendChainReset(player, [TaskType.club])
  })
  clubsOf(world).memberJoined.listen(role => {
    const player = world.findPlayer(role.id)
    const lastFinished = tasksOf(role).lastFinished.get(TaskType.club)
    if (player && lastFinished) sendFinishedTask(player, lastFinished.row, TaskChange.none)
  })
}

function skipStory(role: Role) {
  const storyRows = rowsOf(TaskTemplateInfo).filter(
    ({ type, minLv }) => type === TaskType.main && minLv <= role.self.level,
  )
  tasksOf(role).markFinished(storyRows, role.world.clock.seconds)
}

// ---- handing in

/** The awards are sent before the task, since the client then looks at what a new level has unlocked. */
function submit(player: ActivePlayer, task: OpenTask) {
  const { role } = player
  const { row } = task
  const isAutomatic = row.isAutoSubmit()
  // An automatic task cannot wait until the player has room, so its awards may come by mail.
  if (isAutomatic) deliverAwards(role, row)
  else if (!give(player, awardsOf(role, row))) return
  tasksOf(role).finish(task, role.world.clock.seconds)
  sendFinishedTask(player, row, TaskChange.submitted)
  if (!isAutomatic) return
  role.world.actionDone.emit(player, 'task', row.id, 1)
  const isLastOfDay = findNext(row) === undefined
  if (isLastOfDay) rewardDailyCompletion(player, row.type)
}

function deliverAwards(role: Role, row: TaskTemplateInfo) {
  deliver(role, awardsOf(role, row), { title: row.title, text: '任务奖励，请查收。' })
}

function awardsOf({ self }: Role, { awardList }: TaskTemplateInfo) {
  return awardList
    .filter(({ needCareer }) => needCareer === 0 || needCareer === self.career)
    .map(({ templateId, count, qhLevel, quality }): Gift => {
      const isUpgraded = qhLevel + quality > 0
      return isUpgraded ? [templateId, count, qhLevel, quality] : [templateId, count]
    })
}

/** The task that follows this one in its chain. */
function findNext({ id }: TaskTemplateInfo) {
  return rowsOf(TaskTemplateInfo).find(({ preTaskIds }) => preTaskIds.includes(id))
}

/** This task, and all that follow it in its chain. */
function listRestOfChain(first: TaskTemplateInfo): TaskTemplateInfo[] {
  const next = findNext(first)
  return next ? [first, ...listRestOfChain(next)] : [first]
}

/**
 * Finishes the rest of the day's tasks at once. Only the last one is sent: after any other, the client would ask for
 * the next.
 */
function quickFinish(player: ActivePlayer, { taskId }: { taskId: number }) {
  const { role } = player
  const { world } = role
  const isForClub = rowsOf(TaskTemplateInfo).some(({ id, type }) => id === taskId && type === TaskType.club)
  // Without fields, this message tells the player that club tasks need a club.
  if (isForClub && role.self.clubId === 0) player.send(ProtocolCodes.TASK_QUICKFINISH)
  const first = tasksOf(role).find(taskId)?.row
  if (!first?.isAutoSubmit()) return
  const rows = listRestOfChain(first)
  if (!pay(player, { anyDiamonds: messages.QUICK_FINISH_PRICE * rows.length })) return
  for (const row of rows) {
    deliverAwards(role, row)
    tasksOf(role).markFinished([row], world.clock.seconds)
    world.actionDone.emit(player, 'task', row.id, 1)
  }
  sendFinishedTask(player, rows.at(-1)!, TaskChange.submitted)
  rewardDailyCompletion(player, first.type)
}

function rewardDailyCompletion(player: ActivePlayer, type: number) {
  const { role } = player
  deliver(role, DAILY_COMPLETION_AWARDS, { title: '今日任务奖励', text: '辛苦了，这是你应得的。' })
  player.post(dailyCompletionReply, {
    type,
    awards: DAILY_COMPLETION_AWARDS.map(([id, count]) => [id, count]),
  })
  const earnsTitle = type === TaskType.ring && role.self.level >= MIN_EXPLORER_LEVEL
  if (earnsTitle) grantTitle(role, titleId('explorer'))
}

// ---- messages

/** Makes the client forget these chains of tasks. */
function sendChainReset(player: ActivePlayer, groupIds: readonly number[]) {
  player.post(messages.resetChainsReply, { chains: groupIds.map(groupId => ({ groupId, unused: 0 })) })
}

/** Sends the open task of each chain, or else the last one that was done. */
function sendAllTasks(player: ActivePlayer) {
  const { openTasks, lastFinished } = tasksOf(player.role)
  const finished = [...lastFinished].filter(([groupId]) => !openTasks.has(groupId))
  player.post(messages.tasksReply, {
    tasks: [
      ...[...openTasks.values()].map(task => describeOpenTask(task, TaskChange.none)),
      ...finished.map(([, { row, time }]) => describeFinishedTask(row, TaskChange.none, time)),
    ],
  })
}

/** `change` is one of `TaskChange`: what has just happened to the task. */
function sendTask(player: ActivePlayer, task: OpenTask, change: number = TaskChange.none) {
  player.post(messages.tasksReply, { tasks: [describeOpenTask(task, change)] })
}

function sendFinishedTask(player: ActivePlayer, row: TaskTemplateInfo, change: number) {
  const { seconds } = player.role.world.clock
  player.post(messages.tasksReply, { tasks: [describeFinishedTask(row, change, seconds)] })
}

function describeOpenTask({ row, missing }: OpenTask, change: number) {
  const { id: taskId, groupId } = row
  return filled(messages.TaskUpdate, {
    groupId,
    taskId,
    isSubmitted: false,
    change,
    missing: missing.join(','),
  })
}

function describeFinishedTask({ id: taskId, groupId }: TaskTemplateInfo, change: number, finishDate: number) {
  return filled(messages.TaskUpdate, { groupId, taskId, isSubmitted: true, change, finishDate })
}
