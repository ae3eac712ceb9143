import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { ANY_CAREER, TaskTemplateInfo } from '../../src/data/templates/TaskTemplateList'
import { filled } from '../../src/net/wire'
import { enterCopy, walkToCollect, walkToMonster, walkToNpc } from './steps'
import { experienceRows } from './templates/world/experience'

/** What the first number of a task's terms means. */
export const TaskCondition = {
  /** Nothing to do but to go there. */
  talk: 1,
  /** A monster's id. */
  kill: 2,
  /** What the client itself counts: 1001 a club of his own, 1002 its arts. */
  countedByClient: 3,
  /** A collect point's id. */
  gather: 4,
  /** A copy's id. */
  finishCopy: 5,
  /** 1: strengthen a piece of equipment, 2: raise the weapon soul. */
  grow: 6,
}

/** What there is to do, and the way there. */
export interface Doing {
  condition: number
  terms: number[][]
  go: TriggerInfo
}

export const talk = (npc: { id: number }): Doing => ({
  condition: TaskCondition.talk,
  terms: [],
  go: walkToNpc(npc.id),
})

export const kill = ({ id }: { id: number }, count: number): Doing => ({
  condition: TaskCondition.kill,
  terms: [[id, count]],
  go: walkToMonster(id),
})

export const gather = (id: number, count: number): Doing => ({
  condition: TaskCondition.gather,
  terms: [[id, count]],
  go: walkToCollect(id),
})

export const clear = (copyId: number): Doing => ({
  condition: TaskCondition.finishCopy,
  terms: [[copyId, 1]],
  go: enterCopy(copyId),
})

export const experienceAt = (level: number) =>
  experienceRows[Math.min(level, experienceRows.length) - 1].totalExp

const MAX_LEVEL = 999
const FOR_EVER = 0x7fffffff

type TaskRow = Partial<TaskTemplateInfo> & { id: number; doing: Doing }

/** A task that can be had at any time, by everybody who has its level. */
export const taskRow = ({ doing, ...row }: TaskRow) =>
  filled(TaskTemplateInfo, {
    endDate: FOR_EVER,
    maxLv: MAX_LEVEL,
    needCareer: ANY_CAREER,
    groupId: row.id,
    condition: doing.condition,
    termList: doing.terms,
    acceptTriggers: [doing.go],
    ...row,
  })
