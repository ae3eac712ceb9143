import { ANY_CAREER, TaskTemplateInfo, TaskType } from '../../src/data/templates/TaskTemplateList'
import { copies } from '../content/copies'
import { TaskCondition } from '../content/tasks'
import type { Deed } from './deeds'
import { keep } from './keep'
import type { Role } from './Role'
import { rowsOf } from './rows'

/** Only three of them are there on a day: who is sent to one may fight any. */
const isPersonal = (copyId: number) => copies.WORLDBOSSPERSON_IDLIST.includes(copyId)

/** Which deeds a task counts, and whether their number is the term's. */
const COUNTED: Readonly<Record<number, Partial<Record<Deed, (term: number, id: number) => boolean>>>> = {
  [TaskCondition.kill]: { kill: (term, id) => term === id },
  [TaskCondition.gather]: { gather: (term, id) => term === id },
  [TaskCondition.finishCopy]: { copy: (term, id) => term === id || (isPersonal(term) && isPersonal(id)) },
  [TaskCondition.grow]: { strengthen: term => term === 1, weaponSoul: term => term === 2 },
}

export interface OpenTask {
  row: TaskTemplateInfo
  /** What is missing of each term. */
  missing: number[]
}

/** What somebody has to do, and how far he came in each chain. */
export class TaskBook {
  readonly open = new Map<number, OpenTask>()
  /** The last one of each chain, and when. */
  readonly last = new Map<number, { row: TaskTemplateInfo; time: number }>()
  private readonly done = new Set<number>()

  constructor(private readonly role: Role) {}

  find(taskId: number) {
    return [...this.open.values()].find(({ row }) => row.id === taskId)
  }

  /** Nothing for what is known, done or not yet due. */
  accept(taskId: number) {
    const row = rowsOf(TaskTemplateInfo).find(({ id }) => id === taskId)
    if (!row || this.open.has(row.groupId) || !this.isDue(row)) return
    const task = { row, missing: row.termList.map(([, count = 0]) => count) }
    this.open.set(row.groupId, task)
    return task
  }

  /** Those that a deed brings forward; in copies nothing counts for tasks that would call him out at once. */
  count(deed: Deed, id: number, times: number, isInCopy: boolean) {
    return [...this.open.values()].filter(({ row, missing }) => {
      const fits = COUNTED[row.condition]?.[deed]
      if (!fits || (isInCopy && row.isAutoSubmit())) return false
      const place = row.termList.findIndex(([term = 0], i) => fits(term, id) && missing[i]! > 0)
      if (place < 0) return false
      missing[place] = Math.max(0, missing[place]! - times)
      return true
    })
  }

  /** Whether he still has to slay one of that kind. */
  isSentTo(monsterId: number) {
    return [...this.open.values()].some(
      ({ row, missing }) =>
        row.condition === TaskCondition.kill &&
        row.termList.some(([id], i) => id === monsterId && missing[i]! > 0),
    )
  }

  finish({ row }: OpenTask, time: number) {
    this.open.delete(row.groupId)
    this.done.add(row.id)
    this.last.set(row.groupId, { row, time })
  }

  /** As if all of them had been done. */
  skip(rows: readonly TaskTemplateInfo[], time: number) {
    for (const row of rows) this.finish({ row, missing: [] }, time)
  }

  /** A chain begins anew. */
  forget(groupId: number) {
    for (const { id, groupId: group } of rowsOf(TaskTemplateInfo)) if (group === groupId) this.done.delete(id)
    this.open.delete(groupId)
    this.last.delete(groupId)
  }

  private isDue({ id, groupId, preTaskIds, minLv, maxLv, needCareer, type }: TaskTemplateInfo) {
    const { level, career, clubId } = this.role.self
    if (this.done.has(id) || level < minLv || level > maxLv) return false
    if (needCareer !== ANY_CAREER && needCareer !== career) return false
    if (type === TaskType.club && clubId === 0) return false
    return preTaskIds.length > 0 ? preTaskIds.some(id => this.done.has(id)) : !this.last.has(groupId)
  }
}

export const tasksOf = keep((role: Role) => new TaskBook(role))
