import { ANY_CAREER, TaskTemplateInfo, TaskType } from '../../src/data/templates/TaskTemplateList'
import { copies } from '../content/copies'
import { TaskCondition } from '../content/tasks'
import { perOwner } from './perOwner'
import type { PlayerAction } from './playerActions'
import type { Role } from './Role'
import { rowsOf } from './rows'

/** Only three of the six personal bosses can be fought on a day, so a task accepts any of them. */
const isPersonalBossCopy = (copyId: number) => copies.WORLDBOSSPERSON_IDLIST.includes(copyId)

/**
 * Whether an action counts for a task. `term` is what the task asks for, such as the id of a monster; `objectId` is
 * what the player has acted on.
 */
type MatchesTerm = (term: number, objectId: number) => boolean

const isSameId: MatchesTerm = (term, objectId) => term === objectId

/** The actions that count for each kind of task, if they match one of the task's terms. */
const countedActions: Readonly<Record<number, Partial<Record<PlayerAction, MatchesTerm>>>> = {
  [TaskCondition.kill]: { kill: isSameId },
  [TaskCondition.gather]: { gather: isSameId },
  [TaskCondition.finishCopy]: {
    copy: (term, copyId) => term === copyId || (isPersonalBossCopy(term) && isPersonalBossCopy(copyId)),
  },
  // Term 1 asks for strengthening, term 2 for upgrading the weapon soul.
  [TaskCondition.grow]: { strengthen: term => term === 1, weaponSoul: term => term === 2 },
}

export interface OpenTask {
  row: TaskTemplateInfo
  /** How many actions are still missing for each term of the task. */
  missing: number[]
}

/** A role's open tasks, and its progress in each chain of tasks. */
export class TaskBook {
  /** The open tasks by the id of their chain. Each chain has at most one. */
  readonly openTasks = new Map<number, OpenTask>()
  /** The last finished task of each chain, and when it was finished. */
  readonly lastFinished = new Map<number, { row: TaskTemplateInfo; time: number }>()
  private readonly finishedIds = new Set<number>()

  constructor(private readonly role: Role) {}

  find(taskId: number) {
    return [...this.openTasks.values()].find(({ row }) => row.id === taskId)
  }

  /** Returns nothing if the task is unknown, open already or not available. */
  accept(taskId: number) {
    const row = rowsOf(TaskTemplateInfo).find(({ id }) => id === taskId)
    if (!row || this.openTasks.has(row.groupId) || !this.isAvailable(row)) return
    const task = { row, missing: row.termList.map(([, count = 0]) => count) }
    this.openTasks.set(row.groupId, task)
    return task
  }

  /**
   * Counts an action and returns the tasks that have advanced. Tasks that are handed in automatically do not count in
   * copies: they would take the player out of the copy.
   */
  countAction(action: PlayerAction, id: number, times: number, isInCopy: boolean) {
    const advanced: OpenTask[] = []
    for (const task of this.openTasks.values()) {
      if (isInCopy && task.row.isAutoSubmit()) continue
      const termIndex = findOpenTerm(task, action, id)
      if (termIndex < 0) continue
      task.missing[termIndex] = Math.max(0, task.missing[termIndex]! - times)
      advanced.push(task)
    }
    return advanced
  }

  /** Whether an open task asks for this monster. */
  needsKillOf(monsterId: number) {
    return [...this.openTasks.values()].some(
      ({ row, missing }) =>
        row.condition === TaskCondition.kill &&
        row.termList.some(([id], i) => id === monsterId && missing[i]! > 0),
    )
  }

  finish({ row }: OpenTask, time: number) {
    this.openTasks.delete(row.groupId)
    this.finishedIds.add(row.id)
    this.lastFinished.set(row.groupId, { row, time })
  }

  markFinished(rows: readonly TaskTemplateInfo[], time: number) {
    for (const row of rows) this.finish({ row, missing: [] }, time)
  }

  /** Resets a chain of tasks, so that it can be done again. */
  restartChain(groupId: number) {
    for (const row of rowsOf(TaskTemplateInfo)) if (row.groupId === groupId) this.finishedIds.delete(row.id)
    this.openTasks.delete(groupId)
    this.lastFinished.delete(groupId)
  }

  private isAvailable({ id, groupId, preTaskIds, minLv, maxLv, needCareer, type }: TaskTemplateInfo) {
    const { level, career, clubId } = this.role.self
    if (this.finishedIds.has(id) || level < minLv || level > maxLv) return false
    if (needCareer !== ANY_CAREER && needCareer !== career) return false
    if (type === TaskType.club && clubId === 0) return false
    if (preTaskIds.length > 0) return preTaskIds.some(taskId => this.finishedIds.has(taskId))
    // The task has no predecessor, so it is the first one of a chain that can be done only once.
    return !this.lastFinished.has(groupId)
  }
}

/** The index of the first term that the action counts for and that is not complete yet, or -1. */
function findOpenTerm({ row, missing }: OpenTask, action: PlayerAction, id: number) {
  const matches = countedActions[row.condition]?.[action]
  return matches ? row.termList.findIndex(([term = 0], i) => matches(term, id) && missing[i]! > 0) : -1
}

export const tasksOf = perOwner((role: Role) => new TaskBook(role))
