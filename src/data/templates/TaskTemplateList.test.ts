import { beforeEach, expect, test, vi } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import { TaskCompleteInfo } from '../../features/tasks/TaskCompleteInfo'
import type { TaskList } from '../../features/tasks/TaskList'
import { filled } from '../../net/wire'
import { TriggerInfo } from '../TriggerInfo'
import { TaskTemplateInfo, TaskTemplateList } from './TaskTemplateList'

const NOW = 1_700_000_000
const FINISHED_TASK = 7

beforeEach(() => {
  makeRoots()
  gameData.serverTime.syncTime(NOW)
  gameData.selfPlayerInfo = filled(SelfPlayerInfo, { level: 20, career: 1, xianwei: 2, clubId: 0 })
  const taskList: Partial<TaskList> = {
    getCompleteTask: id => (id === FINISHED_TASK ? new TaskCompleteInfo() : undefined),
  }
  gameData.taskList = taskList as TaskList
})

test.each<[string, Partial<TaskTemplateInfo>, number]>([
  ['an ordinary branch task', {}, 2],
  ['a main task above the level', { type: 1, minLv: 30 }, 1],
  ['a branch task above the level', { minLv: 30 }, 0],
  ['a main task below the level', { type: 1, maxLv: 19 }, 0],
  ['a main task of another career above the level', { type: 1, minLv: 30, needCareer: 2 }, 0],
  ['a club task without a club', { type: 4 }, 0],
  ['a task whose player has finished one of the tasks before it', { preTaskIds: [6, FINISHED_TASK] }, 2],
  ['a task whose player has finished none of the tasks before it', { preTaskIds: [6] }, 0],
  ['a task with an invalid task before it', { preTaskIds: [0] }, 0],
  ['a task in its first second', { beginDate: NOW }, 2],
  ['a task in its last second', { endDate: NOW }, 2],
  ['a task that has not begun', { beginDate: NOW + 1 }, 0],
  ['a task that is over', { endDate: NOW - 1 }, 0],
  ["a task for the player's career", { needCareer: 1 }, 2],
  ['a task for another career', { needCareer: 2 }, 0],
  ['a task for another immortal rank', { xianwei: 3 }, 0],
  ['a task for another immortal rank, after a finished task', { xianwei: 3, preTaskIds: [FINISHED_TASK] }, 2],
])('getCanAccept for %s: %o gives %i', (_case, values, answer) => {
  const usual = { type: 2, minLv: 1, maxLv: 100, endDate: NOW + 1, needCareer: -1 }
  expect(filled(TaskTemplateInfo, { ...usual, ...values }).getCanAccept()).toBe(answer)
})

test('each type of task has a short name for the task tracker', () => {
  const names = [1, 2, 3, 4, 5].map(type => filled(TaskTemplateInfo, { type }).getTaskTypeName())
  expect(names).toEqual(['[主]', '[支]', '[环]', '[族]', '[引]'])
})

test('an unfinished task runs the triggers for accepting it again', () => {
  const step = (action: number) => [filled(TriggerInfo, { action, params: [0, 0, 0, 0] })]
  const table = fillTable(new TaskTemplateList(), [
    filled(TaskTemplateInfo, {
      id: 1,
      acceptTriggers: step(1),
      notFinishTrigger: step(2),
      finishTrigger: step(3),
      submitTriggers: step(4),
    }),
  ])
  const ran: number[] = []
  Object.assign(facade.triggerManager, {
    handlerList: (steps: readonly TriggerInfo[]) => ran.push(...steps.map(({ action }) => action)),
  })
  table.handleNotFinishTrigger(1)
  table.handleFinishTrigger(1)
  table.handleSubmitTrigger(1)
  table.handleSubmitTrigger(99)
  expect(ran).toEqual([1, 3, 4])
})

test('the task table is read in slices, and tasks are found by the NPC that gives them', () => {
  const rows = Array.from({ length: 650 }, (_, i) => filled(TaskTemplateInfo, { id: i, acceptNpc: i % 2 }))
  const table = new TaskTemplateList()
  const parse = vi.spyOn(table, 'parse')
  fillTable(table, rows)
  expect(parse).toHaveBeenCalledTimes(3)
  expect(table.listByAcceptNpc.get(1)?.get(649)).toBe(table.getTask(649))
  expect(table.listByAcceptNpc.get(1)?.size).toBe(325)
})
