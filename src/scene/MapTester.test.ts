import { beforeEach, describe, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { openWorld } from '../../tests/support/openWorld'
import { recordEvents } from '../../tests/support/recordEvents'
import { facade, gameData } from '../core/roots'
import { TriggerInfo } from '../data/TriggerInfo'
import type { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import type { SelfScenePlayerInfo } from './models/SelfScenePlayerInfo'
import type { SceneModule } from './SceneModule'

const HERBS = 50101
const MELEE = 30301

let scene: SceneModule
let self: SelfScenePlayerInfo
let selfInfo: SelfPlayerInfo

beforeEach(() => {
  const world = openWorld()
  ;({ scene, selfInfo } = world)
  self = world.addSelf()
  gameData.currentMapId = maps.valley.id
})

test.each([
  ['the city', maps.city.id, 0, [false, 0, false]],
  ['the open world', maps.valley.id, 0, [true, 1, false]],
  ['a copy', maps.cave.id, HERBS, [true, 2, true]],
  ['a PvP copy', maps.cave.id, MELEE, [true, 2, false]],
])('%s has the right exit button and fight mode', (_name, mapId, copyId, [hasExit, fightMode, isAFK]) => {
  gameData.currentMapId = mapId
  gameData.copyInfo.currentId = copyId
  self.stateInfo.setAFK()
  // Continuing the walk ends the fight. Automatic fighting must start again after that.
  selfInfo.setScenePath([0], { x: 300, y: 20 })
  const createChenZhu = vi.spyOn(scene.scenePlayerController, 'createChenZhu')
  const heard = recordEvents(
    facade.dispatcher,
    'mainmenu_exitBtn',
    'mainmenu_fightMode',
    'common_showFollowPanel',
  )
  scene.mapTester.enterMapComplate()
  expect(heard).toEqual([
    ['mainmenu_exitBtn', hasExit],
    ['mainmenu_fightMode', fightMode],
    ['common_showFollowPanel'],
  ])
  expect([self.stateInfo.getAFK(), createChenZhu.mock.calls.length]).toEqual([isAFK, fightMode === 0 ? 1 : 0])
})

describe('a walk over several maps', () => {
  test('leads from gate to gate, and then to its goal', () => {
    const walkToGate = vi.spyOn(scene.walkTester, 'walkToGate').mockImplementation(() => {})
    const arrived = vi.fn()
    selfInfo.setScenePath([1, 2], { x: 300, y: 20 }, arrived, 60)
    scene.mapTester.enterMapComplate()
    expect(walkToGate.mock.calls).toEqual([[2]])
    const walkToPoint = vi.spyOn(scene.walkTester, 'walkToPoint').mockImplementation(() => {})
    scene.mapTester.enterMapComplate()
    scene.mapTester.enterMapComplate()
    expect(walkToPoint.mock.calls).toEqual([[maps.valley.id, { x: 300, y: 20 }, 60, arrived, false]])
  })

  test('that begins with a teleport continues to its goal', () => {
    self.figureInfo.setLevel(1)
    scene.walkTester.walkToPoint(maps.cave.id, { x: 300, y: 20 }, 0, null, true)
    gameData.currentMapId = maps.cave.id
    scene.mapTester.enterMapComplate()
    expect(self.pathTarget).toEqual({ x: 300, y: 20 })
    // On the new map, too, the first tap must not cancel the walk.
    expect(scene.walkTester.doubleClickCancel).toBe(true)
  })

  test('that is started by leaving a copy continues on the next map', () => {
    self.figureInfo.setLevel(1)
    const handlerList = () => scene.walkTester.walkToPoint(maps.cave.id, { x: 300, y: 20 })
    Object.assign(facade.triggerManager, { handlerList })
    selfInfo.outCopyTrigger = new TriggerInfo()
    Object.assign(gameData.copyInfo, { lastId: HERBS, currentId: -1 })
    scene.mapTester.enterMapComplate()
    expect(self.isWalking).toBe(false)
    gameData.currentMapId = maps.cave.id
    scene.mapTester.enterMapComplate()
    expect(self.pathTarget).toEqual({ x: 300, y: 20 })
  })

  test('is cancelled by entering any other map, and by the next teleport, even if that is refused', () => {
    self.figureInfo.setLevel(1)
    const planned = () => {
      gameData.currentMapId = maps.city.id
      scene.walkTester.walkToPoint(maps.cave.id, { x: 300, y: 20 })
    }
    planned()
    gameData.currentMapId = maps.valley.id
    scene.mapTester.enterMapComplate()
    expect(self.isWalking).toBe(false)
    planned()
    self.figureInfo.setLevel(0)
    scene.walkTester.walkToPoint(maps.valley.id, { x: 500, y: 20 })
    gameData.currentMapId = maps.cave.id
    scene.mapTester.enterMapComplate()
    expect(self.isWalking).toBe(false)
  })
})

test('the callback for the end of a teleport and the trigger for the end of a copy run once', () => {
  const landed = vi.fn()
  const handlerList = vi.fn()
  Object.assign(facade.triggerManager, { handlerList })
  const trigger = new TriggerInfo()
  const enter = () => scene.mapTester.enterMapComplate()
  selfInfo.flyCallback = landed
  selfInfo.outCopyTrigger = trigger
  enter()
  expect([landed.mock.calls.length, handlerList.mock.calls.length]).toEqual([1, 0])
  gameData.copyInfo.lastId = HERBS
  gameData.copyInfo.currentId = -1
  enter()
  enter()
  expect([landed.mock.calls.length, handlerList.mock.calls]).toEqual([1, [[[trigger]]]])
})

test('the welcome panel opens for a player without experience', () => {
  const heard = recordEvents(facade.dispatcher, 'welcome_awardPanel')
  gameData.statInfo.welcomeState = 2
  selfInfo.exp = 1
  scene.mapTester.enterMapComplate()
  selfInfo.exp = 0
  scene.mapTester.enterMapComplate()
  expect(heard).toHaveLength(1)
})
