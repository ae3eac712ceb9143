import { beforeEach, describe, expect, test } from 'vitest'
import { fillTable } from '../../../tests/support/fillTable'
import { makeScene } from '../../../tests/support/makeScene'
import { recordEvents } from '../../../tests/support/recordEvents'
import { runFrames } from '../../../tests/support/runFrames'
import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { GateTemplateInfo } from '../../data/templates/GateTemplateList'
import { NpcTemplateInfo } from '../../data/templates/NpcTemplateList'
import { TaskTemplateInfo } from '../../data/templates/TaskTemplateList'
import { TaskCompleteInfo } from '../../features/tasks/TaskCompleteInfo'
import { TaskInfo } from '../../features/tasks/TaskInfo'
import { filled } from '../../net/wire'
import { NpcTaskState } from './NpcInfo'

const CITY = 1
const FIELD = 2
const CITY_DATA = 'city'

let world: ReturnType<typeof makeScene>

beforeEach(() => {
  world = makeScene()
  const { npcTemplateList, gateTemplateList } = gameData.allTemplates
  const npc = (templateId: number, sceneX: number, figureId = 1) =>
    filled(NpcTemplateInfo, {
      templateId,
      mapId: CITY,
      sceneX,
      sceneY: 0,
      figureId,
      name: `npc ${templateId}`,
    })
  fillTable(npcTemplateList, [npc(11, 300), npc(12, 100), npc(13, 0, 0)])
  const gate = (id: number, x: number) =>
    filled(GateTemplateInfo, { id, mapId: CITY, nextMapId: FIELD, pos: { x, y: 0 } })
  fillTable(gateTemplateList, [gate(22, 0), gate(21, 140)])
  enterMap(CITY, CITY_DATA)
})

function enterMap(id: number, dataPath: string) {
  gameData.preMapId = gameData.currentMapId
  gameData.currentMapId = id
  gameData.currentMapDataPath = dataPath
  world.sceneInfo.onSceneChange()
}

const mapArrives = (path: string) => world.sceneInfo.sceneMapList.loadMapComplete(path)

test('NPCs are created with the data of their map, and appear one every second frame after the local player', () => {
  const { sceneNpcList } = world.sceneInfo
  const heard = recordEvents(sceneNpcList, 'sceneInfo_addNpc')
  mapArrives('elsewhere')
  expect(sceneNpcList.getNpcs().size).toBe(0)
  mapArrives(CITY_DATA)
  mapArrives(CITY_DATA)
  expect([...sceneNpcList.getNpcs().keys()]).toEqual([11, 12])
  runFrames(10)
  expect(heard).toHaveLength(0)
  world.addSelf(0, 0)
  runFrames(2)
  expect(heard).toHaveLength(1)
  runFrames(20)
  expect(heard).toHaveLength(2)
  expect(sceneNpcList.getNearlyNpc({ x: 190, y: 0 })?.getName()).toBe('npc 12')
})

test('NPCs and gates are kept when the same map is entered again, and removed on another map', () => {
  const { sceneNpcList, sceneGateList } = world.sceneInfo
  const heard = recordEvents(sceneGateList, 'sceneInfo_addGate')
  mapArrives(CITY_DATA)
  enterMap(CITY, CITY_DATA)
  mapArrives(CITY_DATA)
  expect([sceneNpcList.getNpcs().size, heard.length]).toEqual([2, 2])
  enterMap(FIELD, 'field')
  mapArrives('field')
  expect([sceneNpcList.getNpcs().size, sceneGateList.gateList.size, heard.length]).toEqual([0, 0, 2])
})

test('where two gates overlap, the one with the lower id counts', () => {
  mapArrives(CITY_DATA)
  const { sceneGateList } = world.sceneInfo
  const found = [0, 60, -20, 300].map(x => sceneGateList.getNearlyGate({ x, y: 0 })?.getObjId())
  expect(found).toEqual([21, 21, 22, undefined])
})

describe('the icon over an NPC', () => {
  const task = filled(TaskTemplateInfo, { id: 1, acceptNpc: 11, finishNpc: 12 })
  const idle = filled(TaskTemplateInfo, { id: 2 })
  /** Ids of the NPCs at which a task can be handed in, is in progress, or can be accepted. */
  let npcIds: [finished: number[], notFinished: number[], canAccept: number[]]

  beforeEach(() => {
    fillTable(gameData.allTemplates.taskTemplateList, [task, idle])
    mapArrives(CITY_DATA)
    npcIds = [[], [], []]
    const findTasks = (index: number, npcId: number) => npcIds[index]!.filter(id => id === npcId)
    const taskList = {
      getNotSumbitByNpcId: (npcId: number) => [findTasks(0, npcId), findTasks(1, npcId)],
      getCanAcceptByNpcId: (npcId: number) => findTasks(2, npcId),
      getCompleteTask: (id: number) => {
        const done = new TaskCompleteInfo()
        done.setTaskId(id)
        return done
      },
    }
    Object.assign(gameData, { taskList })
  })

  const states = () => [...world.sceneInfo.sceneNpcList.getNpcs().values()].map(npc => npc.getTaskState())
  const submit = (id?: number) => facade.dispatcher.tell(EventNames.common_taskSubmit, id)

  test('shows completed tasks before new ones, and those before tasks in progress', () => {
    const { none, canSubmit, canAccept, notFinished } = NpcTaskState
    npcIds = [[11], [11, 12], [11]]
    submit()
    expect(states()).toEqual([canSubmit, notFinished])
    npcIds = [[], [11, 12], [11]]
    submit(task.id)
    expect(states()).toEqual([canAccept, notFinished])
    npcIds = [[], [], []]
    submit(idle.id)
    expect(states()).toEqual([canAccept, notFinished])
    submit(task.id)
    expect(states()).toEqual([none, none])
  })

  test('changes when a task is accepted, and when it is completed', () => {
    const { none, canSubmit, notFinished } = NpcTaskState
    const accepted = new TaskInfo()
    accepted.setTaskId(task.id)
    const tell = (news: Partial<TaskInfo>) => {
      Object.assign(accepted, news)
      facade.dispatcher.dispatchEvent(
        new GameEvent(EventNames.common_taskStateUpdate, facade.dispatcher, accepted),
      )
      return states()
    }
    npcIds = [[], [12], []]
    expect(tell({ isNewAccept: true })).toEqual([none, notFinished])
    npcIds = [[12], [], []]
    expect(tell({ isNewAccept: false, state: CommonStaticType.task_finishNotSubmit })).toEqual([
      none,
      canSubmit,
    ])
  })
})
