import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { makeScene } from '../../../tests/support/makeScene'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { MapTemplateInfo } from '../../data/templates/MapTemplateList'
import { engine } from '../../engine/engine'
import { filled } from '../../net/wire'
import { MonsterInfo } from '../models/MonsterInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { MapController } from './MapController'

const MAP = { width: 4000, height: 3000, maxBroadCountX: 8, maxBroadCountY: 10 }

let world: ReturnType<typeof makeScene>
let controller: MapController
let percent: number
let files: FakeFiles
const enterMapComplate = vi.fn()
const sendRoundInfo = vi.fn()
const updateVisibleByPos = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  files = FakeFiles.install()
  world = makeScene(Array(80).fill('.'.repeat(100)).join('\n'))
  const { scene, sceneInfo } = world
  Object.assign(scene.sceneMessageSender, { sendRoundInfo })
  Object.assign(scene, {
    mapTester: { enterMapComplate },
    sceneNpcController: { updateVisibleByPos },
    sceneGateController: { updateVisibleByPos },
  })
  Object.assign(sceneInfo.sceneMapList.getMap(1)!, MAP)
  vi.spyOn(sceneInfo.sceneMapList, 'loadData').mockReturnValue()
  percent = 10
  vi.spyOn(facade.panelQuote, 'getLoadingPercent').mockImplementation(() => percent)
  vi.spyOn(facade.panelQuote, 'setLoadingPercent').mockImplementation(value => {
    percent = value
  })
  vi.spyOn(facade.firstPreLoad, 'isComplete').mockReturnValue(true)
  Object.assign(gameData, { winWidth: 1136, winHeight: 640 })
  fillTable(gameData.allTemplates.mapTemplateList, [
    filled(MapTemplateInfo, { mapId: 1, mapPath: 'meadow', mapDataPath: 'meadow' }),
  ])
  controller = new MapController(scene)
  scene.mapController = controller
  enterMap()
})

function enterMap() {
  world.scene.mapEntry.enterMap(1)
  controller.resetScene()
}

const loadMapData = (path = 'meadow') => world.sceneInfo.sceneMapList.loadMapComplete(path)

/** Puts the player on the map, with the loading panel closed. */
function enter(x = 2000, y = 1500) {
  loadMapData()
  const self = world.addSelf(x, y)
  percent = 0
  runFrames(1)
  return self
}

function walk(self: SelfScenePlayerInfo, x: number, y: number) {
  self.setPos({ x, y })
  controller.setFocus()
  engine.step()
}

describe('entering a map', () => {
  test('ends once, when map data and player are there and the bar is full', async () => {
    loadMapData('elsewhere')
    expect(sendRoundInfo).not.toHaveBeenCalled()
    loadMapData()
    loadMapData()
    expect([percent, sendRoundInfo.mock.calls.length]).toEqual([10, 1])
    world.addSelf(2000, 1500)
    expect(percent).toBe(15)
    await playFrames(10)
    expect([percent > 15, enterMapComplate.mock.calls.length]).toEqual([true, 0])
    await playFrames(60)
    expect([percent, enterMapComplate.mock.calls.length]).toEqual([0, 1])
  })

  test('waits for the pictures of the player’s figure, but only for twenty seconds', async () => {
    const hasEnded = () => enterMapComplate.mock.calls.length
    Object.assign(world.scene, {
      scenePlayerController: { selfPlayer: { character: { hasPicture: false } } },
    })
    world.addSelf(2000, 1500)
    loadMapData()
    await playFrames(1150)
    expect([percent, hasEnded()]).toEqual([95, 0])
    await playFrames(100)
    expect([percent, hasEnded()]).toEqual([0, 1])
  })

  test('works when the player arrives before the map data', () => {
    world.addSelf(2000, 1500)
    runFrames(100)
    expect([percent, enterMapComplate.mock.calls.length], 'it waits for the map data').toEqual([10, 0])
    loadMapData()
    expect(percent).toBe(15)
  })

  test('waits with a full bar until the visible tiles are loaded, however slow the connection is', async () => {
    const hasEnded = () => enterMapComplate.mock.calls.length
    files.hold()
    loadMapData()
    world.addSelf(2000, 1500)
    await playFrames(1500)
    expect([percent, hasEnded()]).toEqual([95, 0])
    files.release()
    await playFrames(10)
    expect([percent, hasEnded()]).toEqual([0, 1])
  })

  test('stops the bar at 25 percent until the files for the first fight move it on', async () => {
    vi.mocked(facade.firstPreLoad.isComplete).mockReturnValue(false)
    loadMapData()
    world.addSelf(2000, 1500)
    await playFrames(100)
    expect(percent).toBe(25)
    percent = 98
    runFrames(1)
    expect(enterMapComplate).toHaveBeenCalledOnce()
  })
})

test('the player stands near the middle of the window, and the map follows him by whole pixels', () => {
  const self = enter()
  const place = () => {
    const { mapLayer, sceneObjLayer } = facade.layerManager
    expect(sceneObjLayer.getPosition()).toEqual(mapLayer.getPosition())
    return { x: mapLayer.x + self.getPos().x, y: mapLayer.y - self.getPos().y }
  }
  expect(place()).toEqual({ x: 518, y: 300 })
  walk(self, 2060.3, 1500)
  expect(facade.layerManager.mapLayer.x).toBe(-1482)
})

test('after a teleport the old tiles stay until the new ones are loaded, but only for a second', async () => {
  const self = enter()
  await playFrames(60)
  const { mapLayer } = facade.layerManager
  const isReady = vi.spyOn(engine.textures, 'isReady').mockReturnValue(false)
  const before = mapLayer.getPosition()
  const tiles = [...mapLayer.children]
  walk(self, 3990, 2990)
  await playFrames(30)
  expect([mapLayer.getPosition(), mapLayer.children]).toEqual([before, tiles])
  isReady.mockReturnValue(true)
  runFrames(1)
  expect([mapLayer.x + 3990, mapLayer.y - 2990]).toEqual([1126, 10])
  isReady.mockReturnValue(false)
  walk(self, 10, 10)
  await playFrames(60)
  expect([mapLayer.x + 10, mapLayer.y - 10]).toEqual([10, 630])
})

describe('a finger that moves', () => {
  const touch = (id: number, from: number, to: number) => {
    engine.touches.endTapSeries()
    engine.touches.began(id, { x: 600, y: from })
    return () => engine.touches.ended(id, { x: 600, y: to })
  }

  test.each([
    ['up mounts the player', 101, [true, true]],
    ['a little up only taps', 100, null],
    ['a little down only taps', -100, null],
    ['down dismounts the player', -101, [false, false]],
  ])('%s', (_name, way, rides) => {
    enter()
    const doRider = vi.spyOn(world.scene.walkTester, 'doRider').mockReturnValue()
    const walkToPoint = vi.spyOn(world.scene.walkTester, 'walkToPoint').mockReturnValue()
    touch(0, 300, 300 + way)()
    expect(doRider.mock.calls).toEqual(rides ? [rides] : [])
    expect(walkToPoint).toHaveBeenCalledTimes(rides ? 0 : 1)
  })

  test('is measured from its own starting point, not from that of another finger', () => {
    enter()
    const doRider = vi.spyOn(world.scene.walkTester, 'doRider')
    const lift = touch(0, 500, 500)
    touch(1, 100, 100)
    lift()
    expect(doRider).not.toHaveBeenCalled()
  })
})

describe('a tap', () => {
  test('counts for the place that the finger touched first, even if the map moves meanwhile', () => {
    const self = enter()
    const stageClick = vi.spyOn(controller, 'stageClick').mockReturnValue()
    const { mapLayer } = facade.layerManager
    const place = { x: 700 - mapLayer.x, y: mapLayer.y - 300 }
    engine.touches.began(0, { x: 700, y: 300 })
    walk(self, 2200, 1600)
    engine.touches.ended(0, { x: 700, y: 300 })
    const [x, y] = stageClick.mock.lastCall!
    expect({ x: x - mapLayer.x, y: mapLayer.y - y }).toEqual(place)
  })

  test('on the ground walks there, and shows a mark', () => {
    enter()
    const walkToPoint = vi.spyOn(world.scene.walkTester, 'walkToPoint').mockReturnValue()
    const create = vi.spyOn(facade.effectManager, 'create').mockReturnValue(null)
    controller.stageClick(618, 200)
    expect(walkToPoint).toHaveBeenCalledWith(1, { x: 2100, y: 1600 })
    expect(create.mock.calls[0]!.slice(0, 3)).toEqual([2, true, { x: 2100, y: 1600 }])
  })

  test('on an object is handled by the object', () => {
    enter()
    const walkToPoint = vi.spyOn(world.scene.walkTester, 'walkToPoint')
    const doMouseClick = vi.fn()
    const view = { doMouseClick } as unknown as ReturnType<
      ReturnType<MapController['getSoController']>['hitTest']
    >
    vi.spyOn(controller.getSoController(), 'hitTest').mockReturnValue(view)
    controller.stageClick(618, 200)
    expect([doMouseClick.mock.calls.length, walkToPoint.mock.calls.length]).toEqual([1, 0])
  })

  test('cancels a walk to an NPC only the second time', () => {
    const self = enter()
    const { walkTester } = world.scene
    self.setPath([{ x: 3000, y: 1500 }])
    walkTester.setDoubleClickCancel(true)
    const walkToPoint = vi.spyOn(walkTester, 'walkToPoint').mockReturnValue()
    controller.stageClick(618, 200)
    expect(walkToPoint).not.toHaveBeenCalled()
    controller.stageClick(618, 200)
    expect(walkToPoint).toHaveBeenCalledOnce()
  })

  test('is ignored before the map is ready', () => {
    const walkToPoint = vi.spyOn(world.scene.walkTester, 'walkToPoint')
    world.addSelf(2000, 1500)
    controller.stageClick(618, 200)
    loadMapData()
    enterMap()
    controller.stageClick(618, 200)
    expect(walkToPoint).not.toHaveBeenCalled()
  })
})

test('while the player walks, visibility is updated, and monsters beyond the neighbouring regions are removed', () => {
  const self = enter(1250, 1450)
  const { sceneMonsterList } = world.sceneInfo
  const add = (id: number, x: number) => {
    const monster = new MonsterInfo(world.scene)
    monster.setObjId(id)
    monster.setHP(10, 10)
    monster.setPos({ x, y: 1450 })
    sceneMonsterList.addMonster(monster)
  }
  const known = () => [1, 2, 3].filter(id => sceneMonsterList.getMonster(id))
  add(1, 700)
  add(2, 1900)
  add(3, 2100)
  updateVisibleByPos.mockClear()
  for (let i = 0; i < 4; i++) walk(self, 1251 + i, 1450)
  expect(updateVisibleByPos).not.toHaveBeenCalled()
  walk(self, 1260, 1450)
  expect(
    [known(), updateVisibleByPos.mock.calls.length],
    'monsters are removed only when he enters another region',
  ).toEqual([[1, 2, 3], 2])
  self.stateInfo.jumping = true
  for (let i = 0; i < 5; i++) walk(self, 1600 + i, 1450)
  expect(known()).toEqual([1, 2, 3])
  self.stateInfo.jumping = false
  for (let i = 0; i < 5; i++) walk(self, 1600 + i, 1450)
  expect(known()).toEqual([2, 3])
  for (let i = 0; i < 5; i++) walk(self, 1499.6, 1450)
  expect(known(), 'the server still has him in that region').toEqual([2, 3])
})
