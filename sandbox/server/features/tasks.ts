import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TaskTemplateInfo, TaskType } from '../../../src/data/templates/TaskTemplateList'
import * as messages from '../../../src/features/tasks/taskMessages'
import type { ByteArray } from '../../../src/net/ByteArray'
import { i8, i32, list, tuple } from '../../../src/net/wire'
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

const { TaskNews } = messages
const DAILY: readonly number[] = [TaskType.ring, TaskType.club]

/** Sent when the day's last ring task or club task is done. */
const dayReply = tuple(i8, list(i8, tuple(i32, i32)))
/** Below this level, the window of the new title would interrupt the story. */
const EXPLORER_LEVEL = 45
const DAY_AWARDS: readonly Gift[] = [
  [items.experience, 5000],
  [items.copper, 50000],
  [items.boundDiamond, 20],
  [items.honour, 100],
]

/** Accepts, counts and rewards the tasks of each role. */
export default function addTasks(world: World) {
  world.loginData.add('TASK_UPDATE', sendAll)
  world.answer(messages.acceptRequest, (player, { taskId }) => {
    const task = tasksOf(player.role).accept(taskId)
    if (task) sendTask(player, task, TaskNews.accepted)
  })
  world.answer(messages.submitRequest, (player, { taskId }) => {
    const task = tasksOf(player.role).find(taskId)
    if (task && isDone(task)) submit(player, task)
  })
  world.answer(messages.clientCountRequest, (player, { taskId, missing }) => {
    const task = tasksOf(player.role).find(taskId)
    if (task?.row.condition !== TaskCondition.countedByClient || task.missing[0] === missing) return
    task.missing[0] = Math.max(0, missing)
    sendTask(player, task)
  })
  world.answer(messages.quickFinishRequest, quickFinish)
  world.deedDone.listen((player, deed, id, count) => {
    const isInCopy = player.hero.zone instanceof CopyInstance
    for (const task of tasksOf(player.role).countDeed(deed, id, count, isInCopy)) sendTask(player, task)
  })
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) for (const type of DAILY) tasksOf(role).restartChain(type)
    for (const player of world.activePlayers()) beginDay(player)
  })
  // Club tasks that were done today stay done, whichever club the player joins next.
  clubsOf(world).left.listen(role => {
    tasksOf(role).openTasks.delete(TaskType.club)
    const player = world.findPlayer(role.id)
    if (player) forgetChains(player, [TaskType.club])
  })
  clubsOf(world).joined.listen(role => {
    const player = world.findPlayer(role.id)
    const last = tasksOf(role).lastFinished.get(TaskType.club)
    if (player && last) sendDone(player, last.row, TaskNews.none)
  })
  world.veteransCreated.listen((crane, listener) => {
    for (const role of [crane, listener]) skipStory(role)
  })
}

function isDone({ missing }: OpenTask) {
  return missing.every(count => count <= 0)
}

function skipStory(role: Role) {
  const rows = rowsOf(TaskTemplateInfo).filter(
    ({ type, minLv }) => type === TaskType.main && minLv <= role.self.level,
  )
  tasksOf(role).markFinished(rows, role.world.clock.seconds)
}

// ---- handing in

/** The awards are sent before the task, since the client then looks at what a new level has unlocked. */
function submit(player: ActivePlayer, task: OpenTask) {
  const { role } = player
  const { row } = task
  const gifts = awardsOf(role, task)
  if (row.isAutoSubmit()) deliver(role, gifts, { title: row.title, text: '任务奖励，请查收。' })
  else if (!give(player, gifts)) return
  const book = tasksOf(role)
  book.finish(task, role.world.clock.seconds)
  sendDone(player, row, TaskNews.submitted)
  if (!row.isAutoSubmit()) return
  role.world.deedDone.emit(player, 'task', row.id, 1)
  if (!findNext(row)) rewardDay(player, row.type)
}

function awardsOf({ self }: Role, { row }: OpenTask) {
  return row.awardList
    .filter(({ needCareer }) => needCareer === 0 || needCareer === self.career)
    .map(
      ({ templateId, count, qhLevel, quality }): Gift =>
        qhLevel + quality > 0 ? [templateId, count, qhLevel, quality] : [templateId, count],
    )
}

function findNext({ id }: TaskTemplateInfo) {
  return rowsOf(TaskTemplateInfo).find(({ preTaskIds }) => preTaskIds.includes(id))
}

function rewardDay(player: ActivePlayer, type: number) {
  deliver(player.role, DAY_AWARDS, { title: '今日任务奖励', text: '辛苦了，这是你应得的。' })
  player.send(ProtocolCodes.TASK_CLUB_DAILY_COMPLETE, out => {
    dayReply.write(out, [type, DAY_AWARDS.map(([id = 0, count = 0]) => [id, count])])
  })
  const { role } = player
  if (type === TaskType.ring && role.self.level >= EXPLORER_LEVEL) grantTitle(role, titleId('explorer'))
}

/**
 * Finishes the rest of the day's tasks at once. Only the last one is sent: after any other, the client would ask for
 * the next.
 */
function quickFinish(player: ActivePlayer, { taskId }: { taskId: number }) {
  const { role } = player
  const book = tasksOf(role)
  const first = book.find(taskId)
  const isForClub = rowsOf(TaskTemplateInfo).some(({ id, type }) => id === taskId && type === TaskType.club)
  if (isForClub && role.self.clubId === 0) player.send(ProtocolCodes.TASK_QUICKFINISH)
  if (!first?.row.isAutoSubmit()) return
  const rows = [first.row]
  for (let next = findNext(first.row); next; next = findNext(next)) rows.push(next)
  if (!pay(player, { anyDiamonds: messages.QUICK_PRICE * rows.length })) return
  for (const row of rows) {
    const task = { row, missing: [] }
    deliver(role, awardsOf(role, task), { title: row.title, text: '任务奖励，请查收。' })
    book.finish(task, role.world.clock.seconds)
    role.world.deedDone.emit(player, 'task', row.id, 1)
  }
  sendDone(player, rows.at(-1)!, TaskNews.submitted)
  rewardDay(player, first.row.type)
}

// ---- what the client is told

/** Makes the client forget these chains of tasks. */
function forgetChains(player: ActivePlayer, groupIds: readonly number[]) {
  player.send(ProtocolCodes.TASK_RESET, out =>
    list(i32, tuple(i32, i32)).write(
      out,
      groupIds.map(groupId => [groupId, 0]),
    ),
  )
}

/** Accepts the first tasks of a new day, since the client does not ask for them. */
function beginDay(player: ActivePlayer) {
  forgetChains(player, DAILY)
  const book = tasksOf(player.role)
  for (const row of rowsOf(TaskTemplateInfo)) {
    if (!DAILY.includes(row.type) || row.preTaskIds.length > 0) continue
    const task = book.accept(row.id)
    if (task) sendTask(player, task, TaskNews.accepted)
  }
}

/** Sends the open task of each chain, or else the last one that was done. */
function sendAll(player: ActivePlayer) {
  const { openTasks, lastFinished } = tasksOf(player.role)
  const finished = [...lastFinished].filter(([groupId]) => !openTasks.has(groupId))
  player.send(ProtocolCodes.TASK_UPDATE, out => {
    out.writeInt(openTasks.size + finished.length)
    for (const task of openTasks.values()) writeOpen(out, task, TaskNews.none)
    for (const [, { row, time }] of finished) writeDone(out, row, TaskNews.none, time)
  })
}

function sendTask(player: ActivePlayer, task: OpenTask, news: number = TaskNews.none) {
  player.send(ProtocolCodes.TASK_UPDATE, out => {
    out.writeInt(1)
    writeOpen(out, task, news)
  })
}

function sendDone(player: ActivePlayer, row: TaskTemplateInfo, news: number) {
  player.send(ProtocolCodes.TASK_UPDATE, out => {
    out.writeInt(1)
    writeDone(out, row, news, player.role.world.clock.seconds)
  })
}

function writeOpen(out: ByteArray, { row, missing }: OpenTask, news: number) {
  out.writeInt(row.groupId)
  out.writeInt(row.id)
  out.writeBoolean(false)
  out.writeByte(news)
  out.writeString(missing.join(','))
}

function writeDone(out: ByteArray, row: TaskTemplateInfo, news: number, time: number) {
  out.writeInt(row.groupId)
  out.writeInt(row.id)
  out.writeBoolean(true)
  out.writeByte(news)
  out.writeInt(time)
}
