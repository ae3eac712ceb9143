import { beforeEach, describe, expect, test, vi } from 'vitest'
import { collectPoints, maps } from '../../../sandbox/content/ids'
import type { FakeServer } from '../../../tests/support/FakeServer'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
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
  collect.initTemplate(collectPoints.herb)
  Object.assign(collect.template!, { collectTime: 2000, resetTime: 1, canAFK: false }, template)
  collect.setPos({ x, y: 20 })
  scene.sceneInfo.sceneCollectList.addCollect(collect)
  return collect
}

/** The requests sent: the id of a collect point at the start, 0 at the end, -1 when something was gathered. */
const listGatheringRequests = () =>
  server.takeRequests().flatMap(([code, payload]) => {
    if (code === ProtocolCodes.COLLECT_START) return [payload[3]]
    return code === ProtocolCodes.PLAYER_COLLECT ? [-1] : []
  })

const findBar = () => {
  const texts = facade.layerManager.mainMenuLayer.children.flatMap(child => child.children)
  return texts.length > 0 ? texts.map(part => part.scaleX) : null
}

test('the progress bar fills, and then the collect point is gathered', () => {
  const herb = addCollect(5, 140)
  self.setCollectId(5)
  now += 1000
  runFrames(3)
  expect([listGatheringRequests(), findBar()]).toEqual([[5], [1, 0.5, 1]])
  now += 1000
  runFrames(3)
  expect([listGatheringRequests(), findBar(), herb.clientFlag, self.getCollectId()]).toEqual([
    [-1, 0],
    null,
    1,
    -1,
  ])
  runFrames(30)
  expect(listGatheringRequests()).toEqual([])
})

test('a tap on the collect point that is being gathered does not start again', () => {
  const herb = addCollect(5, 140)
  runFrames(2)
  self.setCollectId(5)
  now += 1900
  scene.sceneCollectController.getView(herb)!.doMouseClick()
  now += 100
  runFrames(3)
  expect(listGatheringRequests()).toEqual([5, -1, 0])
})

test('walking away ends the gathering', () => {
  addCollect(5, 140)
  self.setCollectId(5)
  scene.walkTester.walkToPoint(maps.valley.id, { x: 300, y: 20 })
  now += 9000
  runFrames(30)
  expect([listGatheringRequests(), findBar()]).toEqual([[5, 0], null])
})

describe('automatic gathering', () => {
  test.each([
    ['grows back', 1],
    ['does not grow back', 0],
  ])('goes on before the server removes the old collect point, which %s', (_what, resetTime) => {
    addCollect(5, 140, { canAFK: true, resetTime })
    addCollect(6, 300, { canAFK: true, resetTime })
    self.setCollectId(5)
    now += 2000
    runFrames(60)
    expect([listGatheringRequests(), self.getCollectId()]).toEqual([[5, -1, 0, 6], 6])
  })

  test('goes on at once if another player has taken the collect point', () => {
    addCollect(5, 140, { canAFK: true })
    addCollect(6, 300, { canAFK: true })
    self.setCollectId(5)
    scene.sceneInfo.sceneCollectList.removeCollect(5)
    runFrames(60)
    expect([listGatheringRequests(), self.getCollectId()]).toEqual([[5, 0, 6], 6])
  })

  test('ends with a single message if the player cannot walk on', () => {
    addCollect(5, 140, { canAFK: true })
    addCollect(6, 300, { canAFK: true })
    self.setCollectId(5)
    vi.spyOn(self.buffInfo, 'getCanMove').mockReturnValue(false)
    now += 2000
    runFrames(60)
    expect(listGatheringRequests()).toEqual([5, -1, 0])
  })
})

test('a collect point that another player has taken disappears, and is not reported as gathered', () => {
  const herb = addCollect(5, 140)
  const isSeen = () => scene.sceneCollectController.getView(herb) !== undefined
  self.setCollectId(5)
  runFrames(2)
  expect(isSeen()).toBe(true)
  scene.sceneInfo.sceneCollectList.removeCollect(5)
  expect(isSeen()).toBe(false)
  now += 2000
  runFrames(3)
  expect(listGatheringRequests()).toEqual([5, 0])
})

test.each([
  ['a collect point that is gone', 6, 0],
  ['a flag of the player’s team', 5, 2],
])('%s cannot be gathered', (_name, id, warState) => {
  addCollect(5, 140).warState = warState
  self.warState = warState
  self.setCollectId(id)
  runFrames(3)
  expect([listGatheringRequests(), findBar()]).toEqual([[], null])
})
