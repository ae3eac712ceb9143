import { beforeEach, describe, expect, test, vi } from 'vitest'
import { collects, maps } from '../../../sandbox/content/ids'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { steps } from '../../../tests/support/steps'
import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { CollectInfo } from '../models/CollectInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

let scene: SceneModule
let server: FakeServer
let self: SelfScenePlayerInfo
let now = 1e9

beforeEach(() => {
  const world = openWorld()
  ;({ scene, server } = world)
  self = world.addSelf(100, 20)
  self.figureInfo.setLevel(50)
  gameData.currentMapId = maps.valley.id
  now = 1e9
  vi.spyOn(gameData.serverTime, 'getSystemTime').mockImplementation(() => now)
})

function addCollect(id: number, x: number, template: Partial<CollectInfo['template']> = {}) {
  const collect = new CollectInfo(scene)
  collect.setObjId(id)
  collect.initTemplate(collects.herb)
  Object.assign(collect.template!, { collectTime: 2000, resetTime: 1, canAFK: false }, template)
  collect.setPos({ x, y: 20 })
  scene.sceneInfo.sceneCollectList.addCollect(collect)
  return collect
}

/** The point that gathering began with, 0 for its end, and -1 for what was gathered. */
const takeNews = () =>
  server.takeRequests().flatMap(([code, payload]) => {
    if (code === ProtocolCodes.COLLECT_START) return [payload[3]]
    return code === ProtocolCodes.PLAYER_COLLECT ? [-1] : []
  })

const findBar = () => {
  const texts = facade.layerManager.mainMenuLayer.children.flatMap(child => child.children)
  return texts.length > 0 ? texts.map(part => part.scaleX) : null
}

test('a bar fills, and then it is done', () => {
  const herb = addCollect(5, 140)
  self.setCollectId(5)
  now += 1000
  steps(3)
  expect([takeNews(), findBar()]).toEqual([[5], [1, 0.5, 1]])
  now += 1000
  steps(3)
  expect([takeNews(), findBar(), herb.clientFlag, self.getCollectId()]).toEqual([[-1, 0], null, 1, -1])
  steps(30)
  expect(takeNews()).toEqual([])
})

test('a tap on what he gathers does not begin anew', () => {
  const herb = addCollect(5, 140)
  steps(2)
  self.setCollectId(5)
  now += 1900
  scene.sceneCollectController.getView(herb)!.doMouseClick()
  now += 100
  steps(3)
  expect(takeNews()).toEqual([5, -1, 0])
})

test('whoever walks away gives up', () => {
  addCollect(5, 140)
  self.setCollectId(5)
  scene.walkTester.walkToPoint(maps.valley.id, { x: 300, y: 20 })
  now += 9000
  steps(30)
  expect([takeNews(), findBar()]).toEqual([[5, 0], null])
})

describe('what goes on by itself', () => {
  test.each([1, 0])('leads to the next one, though the server has not taken this one yet', resetTime => {
    addCollect(5, 140, { canAFK: true, resetTime })
    addCollect(6, 300, { canAFK: true, resetTime })
    self.setCollectId(5)
    now += 2000
    steps(60)
    expect([takeNews(), self.getCollectId()]).toEqual([[5, -1, 0, 6], 6])
  })

  test('does not wait for what somebody else took', () => {
    addCollect(5, 140, { canAFK: true })
    addCollect(6, 300, { canAFK: true })
    self.setCollectId(5)
    scene.sceneInfo.sceneCollectList.removeCollect(5)
    steps(60)
    expect([takeNews(), self.getCollectId()]).toEqual([[5, 0, 6], 6])
  })

  test('is told once by a player who cannot walk on', () => {
    addCollect(5, 140, { canAFK: true })
    addCollect(6, 300, { canAFK: true })
    self.setCollectId(5)
    vi.spyOn(self.buffInfo, 'getCanMove').mockReturnValue(false)
    now += 2000
    steps(60)
    expect(takeNews()).toEqual([5, -1, 0])
  })
})

test('what somebody else took is gone, and not told of', () => {
  const herb = addCollect(5, 140)
  const isSeen = () => scene.sceneCollectController.getView(herb) !== undefined
  self.setCollectId(5)
  steps(2)
  expect(isSeen()).toBe(true)
  scene.sceneInfo.sceneCollectList.removeCollect(5)
  expect(isSeen()).toBe(false)
  now += 2000
  steps(3)
  expect(takeNews()).toEqual([5, 0])
})

test.each([
  ['one that is gone', 6, 0],
  ["one's own flag", 5, 2],
])('%s is not gathered', (_name, id, warState) => {
  addCollect(5, 140).warState = warState
  self.warState = warState
  self.setCollectId(id)
  steps(3)
  expect([takeNews(), findBar()]).toEqual([[], null])
})
