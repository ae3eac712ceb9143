import { beforeEach, describe, expect, test, vi } from 'vitest'
import { gates, items, maps, monsters } from '../../../sandbox/content/ids'
import { type FakeServer, request } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { recordTips } from '../../../tests/support/recordTips'
import { runFrames } from '../../../tests/support/runFrames'
import { SELF_ID } from '../../../tests/support/Stage'
import { hex16, hex32, hex64 } from '../../../tests/support/wireHex'
import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { DropInfo } from '../models/DropInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneInfo } from '../SceneInfo'

const LOOK = 15

let world: ReturnType<typeof openWorld>
let sceneInfo: SceneInfo
let server: FakeServer
let self: SelfScenePlayerInfo

beforeEach(() => {
  world = openWorld('.'.repeat(100))
  ;({ sceneInfo, server } = world)
  gameData.currentMapId = maps.city.id
  self = world.addSelf(500)
  server.takeRequests()
})

const walkAway = (x: number) => {
  self.setPos({ x, y: 20 })
  runFrames(LOOK)
}

describe('a gate', () => {
  const requests = () => server.takeRequests().filter(([code]) => code === ProtocolCodes.MAP_ENTER)
  const toValley = [request(ProtocolCodes.MAP_ENTER, hex32(gates.cityToValley))]

  beforeEach(() => {
    const { gateTemplateList } = gameData.allTemplates
    const template = Object.assign(Object.create(gateTemplateList.getGate(gates.cityToValley)!), {
      pos: { x: 500, y: 20 },
    })
    sceneInfo.sceneGateList.addGate(template)
    // The login's request has been answered.
    world.scene.sceneMessageSender.socketCloseHandler()
  })

  test('lets the player pass only after he has stepped away from it, and only once', () => {
    runFrames(2 * LOOK)
    expect(requests()).toEqual([])
    walkAway(700)
    walkAway(600)
    expect(requests()).toEqual(toValley)
    world.scene.sceneMessageSender.socketCloseHandler()
    walkAway(700)
    walkAway(600)
    expect(requests()).toEqual([])
  })

  test('that refuses the player says so once per visit, and lets him in later', () => {
    const tips = recordTips()
    self.figureInfo.level = 0
    walkAway(700)
    walkAway(600)
    runFrames(3 * LOOK)
    expect([tips.length, requests()]).toEqual([1, []])
    self.figureInfo.level = 10
    walkAway(700)
    walkAway(600)
    expect([tips.length, requests()]).toEqual([1, toValley])
  })
})

describe('drops', () => {
  const addDrop = (id: number, x: number, itemId: number = items.copper) => {
    const drop = new DropInfo(world.scene)
    drop.setObjId(id)
    drop.initTemplate(itemId)
    drop.setPos({ x, y: 20 })
    sceneInfo.sceneDropList.addDrop(drop)
    return drop
  }
  const pickUp = (id: number) => request(ProtocolCodes.PLAYER_GET_DROP, hex32(id))

  test('are picked up nearest first, each with one request 31 frames after it was chosen', () => {
    addDrop(1, 1400)
    const near = addDrop(2, 600)
    runFrames(1)
    // Drops are chosen in every second frame.
    if (near.localPickEnable) runFrames(1)
    runFrames(30)
    expect(server.takeRequests()).toEqual([])
    runFrames(1)
    expect(server.takeRequests()).toEqual([pickUp(2)])
    runFrames(60)
    expect(server.takeRequests()).toEqual([pickUp(1)])
  })

  test('are not picked up while the player is dead', () => {
    addDrop(1, 600)
    self.setServerState(0x80000005)
    runFrames(60)
    expect(server.takeRequests()).toEqual([])
    self.setServerState(0x80000001)
    runFrames(33)
    expect(server.takeRequests()).toEqual([pickUp(1)])
  })

  test('without room in the bag do not block others, and the last free slot is used for only one', () => {
    for (const id of [1, 2]) addDrop(id, 600, items.ironSword)
    addDrop(3, 1400)
    runFrames(60)
    expect(server.takeRequests()).toEqual([pickUp(3)])
    sceneInfo.sceneDropList.removeDrop(3)
    gameData.selfPlayerInfo!.baggageMaxCount = 1
    runFrames(60)
    expect(server.takeRequests()).toEqual([pickUp(1)])
  })
})

test('the pad moves the player straight ahead, two cells at a time, until it is released', () => {
  // Past a blocked corner. A path search would lead around it.
  world = openWorld('.#...\n.....\n.....')
  const self = world.addSelf(20)
  gameData.touchWalkValue = 315
  world.server.takeRequests()
  runFrames(7)
  const way = `${hex64(SELF_ID)} ${hex16(2)} ${[20, 20, 100, 100].map(hex16).join('')}`
  expect(world.server.takeRequests()[0]).toEqual(request(ProtocolCodes.PLAYER_MOVE, way))
  gameData.touchWalkValue = 1000
  runFrames(60)
  expect([self.getPos(), self.isWalking]).toEqual([{ x: 100, y: 100 }, false])
})

test('a player who dies stops walking, gathering and fighting, and is asked how to revive', () => {
  const { scene } = world
  const ask = vi.spyOn(scene.scenePanelController, 'showRelivePanel').mockImplementation(() => {})
  scene.attackTester.startAFK()
  self.setPath([{ x: 900, y: 20 }])
  self.setCollectId(4)
  self.setServerState(0x80000005)
  expect([self.isWalking, self.getCollectId(), self.stateInfo.getAFK()]).toEqual([false, -1, false])
  expect(ask).toHaveBeenCalledOnce()
})

describe('the target that is selected automatically', () => {
  const selected = () => sceneInfo.getCurrentSelectObjInfo()

  test('is the nearest monster, until it is too far away', () => {
    const wolf = world.addMonster(5, monsters.greyWolf.id, 700)
    runFrames(LOOK)
    expect(selected()).toBe(wolf)
    walkAway(400)
    expect(selected()).toBe(wolf)
    walkAway(399)
    expect(selected()).toBe(null)
  })

  test('is none if nothing is near, and the attack ends', () => {
    self.stateInfo.setAttacking()
    runFrames(LOOK)
    expect([selected(), self.stateInfo.getAttacking()]).toEqual([null, false])
  })

  test('is deselected at a shorter distance than a player selected by a tap', () => {
    const player = world.addPlayer(9, 2000)
    sceneInfo.setCurrentSelectObjInfo(player)
    runFrames(LOOK)
    expect(selected()).toBe(player)
    sceneInfo.setCurrentSelectObjInfo(null)
    sceneInfo.setCurrentSelectObjInfo(player, true)
    runFrames(LOOK)
    expect(selected()).toBe(null)
  })
})

test('effects are shown for a new level and for tasks, but not when the task list is loaded anew', () => {
  const { UPGRADE, TASK_ACCEPT, TASK_SUBMIT } = gameData.allTemplates.effectTemplateList
  const create = vi.spyOn(facade.effectManager, 'create')
  const tell = (name: keyof typeof EventNames, data?: unknown) =>
    facade.dispatcher.dispatchEvent(new GameEvent(EventNames[name], facade.dispatcher, data))
  self.figureInfo.setLevel(11)
  tell('common_taskSubmit')
  runFrames(1)
  expect(create.mock.calls.map(([id]) => id)).toEqual([UPGRADE])
  tell('common_taskSubmit', 5)
  runFrames(1)
  tell('common_taskAccept')
  runFrames(3)
  // The words for the accepted task would cover those for the finished one.
  expect(create.mock.calls.map(([id]) => id)).toEqual([UPGRADE, TASK_SUBMIT])
  create.mock.results[1]!.value.end()
  runFrames(1)
  expect(create.mock.calls.map(([id]) => id)).toEqual([UPGRADE, TASK_SUBMIT, TASK_ACCEPT])
})
