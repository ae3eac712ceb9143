import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { ANY_CAREER, TaskTemplateInfo } from '../../src/data/templates/TaskTemplateList'
import { filled } from '../../src/net/wire'
import { FOR_EVER, NO_MAX_LEVEL } from './rows'
import { experienceRows } from './templates/world/experience'
import { enterCopy, walkToCollect, walkToMonster, walkToNpc } from './triggers'

/** The kinds of objectives. Most of them have terms: pairs of an id, such as that of a monster, and a count. */
export const TaskCondition = {
  /** To go to an NPC. This objective has no terms. */
  talk: 1,
  /** To kill monsters. The term contains the monster's id. */
  kill: 2,
  /** To do something that the client counts. The term contains one of `CountedAction`. */
  countedByClient: 3,
  /** To gather something. The term contains the id of the collect point. */
  gather: 4,
  /** To finish a copy. The term contains the copy's id. */
  finishCopy: 5,
  /** To raise something to a level. The term contains one of `Growth`, and the level. */
  grow: 6,
}

/** Actions that the client counts, not the server. */
export const CountedAction = { joinClub: 1001, learnClubSkill: 1002 }

/** What a task can ask the player to raise. */
export const Growth = { strengthening: 1, weaponSoul: 2 }

/** What the player has to do for a task. */
export interface Objective {
  condition: number
  terms: number[][]
  /** Leads the player to the place of the objective. */
  go: TriggerInfo
}

export const talk = (npc: { id: number }): Objective => ({
  condition: TaskCondition.talk,
  terms: [],
  go: walkToNpc(npc.id),
})

export const kill = ({ id }: { id: number }, count: number): Objective => ({
  condition: TaskCondition.kill,
  terms: [[id, count]],
  go: walkToMonster(id),
})

export const gather = (id: number, count: number): Objective => ({
  condition: TaskCondition.gather,
  terms: [[id, count]],
  go: walkToCollect(id),
})

export const clearCopy = (copyId: number): Objective => ({
  condition: TaskCondition.finishCopy,
  terms: [[copyId, 1]],
  go: enterCopy(copyId),
})

/** The experience that a player needs in total to reach a level. */
export const totalExperienceAt = (level: number) =>
  experienceRows[Math.min(level, experienceRows.length) - 1].totalExp

type TaskRow = Partial<TaskTemplateInfo> & { id: number; objective: Objective }

/** Makes a task without a deadline, for all careers. */
export const taskRow = ({ objective, ...row }: TaskRow) =>
  filled(TaskTemplateInfo, {
    endDate: FOR_EVER,
    maxLv: NO_MAX_LEVEL,
    needCareer: ANY_CAREER,
    groupId: row.id,
    condition: objective.condition,
    termList: objective.terms,
    acceptTriggers: [objective.go],
    ...row,
  })
