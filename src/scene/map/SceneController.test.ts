import { beforeEach, describe, expect, test, vi } from 'vitest'
import { gates, maps, monsters } from '../../../sandbox/content/ids'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { makeScene } from '../../../tests/support/makeScene'
import { recordTips } from '../../../tests/support/recordTips'
import { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneModule } from '../SceneModule'
import { SceneController } from './SceneController'

let scene: SceneModule
let controller: SceneController
const sendMapEnter = vi.fn()

beforeEach(() => {
  sendMapEnter.mockReset()
  const world = makeScene()
  fillAllTables()
  scene = world.scene
  Object.assign(scene.sceneMessageSender, { sendMapEnter, mapEnterPending: false })
  controller = new SceneController(scene)
  world.selfInfo.level = 10
})

describe('a gate', () => {
  const setLevels = (lowest: number, highest: number) => {
    gameData.allTemplates.mapTemplateList.getMap(maps.valley.id)!.requirements = [
      [1, lowest],
      [2, highest],
    ]
  }

  test.each([
    ['lets in players of the required level', 10, 10, []],
    ['refuses players below the lowest level', 11, 99, ['达到11级可进入该地图。']],
    ['refuses players above the highest level', 1, 9, ['达到1级可进入该地图。']],
    ['whose highest level is 0 refuses everybody', 1, 0, ['达到1级可进入该地图。']],
  ])('%s', (_name, lowest, highest, expected) => {
    const tips = recordTips()
    setLevels(lowest, highest)
    expect(controller.gotoMap(gates.cityToValley)).toBe(expected.length === 0)
    expect([tips, sendMapEnter.mock.calls]).toEqual([expected, expected.length ? [] : [[gates.cityToValley]]])
  })

  test('is requested once until the server answers', () => {
    Object.assign(scene.sceneMessageSender, { mapEnterPending: true })
    expect([controller.gotoMap(gates.cityToValley), controller.gotoMap(-1)]).toEqual([false, false])
    Object.assign(scene.sceneMessageSender, { mapEnterPending: false })
    expect(controller.gotoMap(-1)).toBe(true)
    expect(sendMapEnter.mock.calls).toEqual([[-1]])
  })
})

describe('tasks and panels', () => {
  const order = (name: keyof typeof EventNames, data?: unknown) =>
    facade.dispatcher.dispatchEvent(new GameEvent(EventNames[name], null, data))

  test.each([
    ['to an NPC', 'trigger_walkToNpc', 7, 'walkToNPC', [7]],
    ['to a collect point', 'trigger_walkToCollect', 3, 'walkToCollectByTemplateId', [3]],
    ['to a place', 'trigger_walkToPoint', [1001, 500, 600], 'walkToPoint', [1001, { x: 500, y: 600 }]],
    ['nowhere if a coordinate is missing', 'trigger_walkToPoint', [1001, 500], 'walkToPoint', null],
    ['nowhere if the monster is unknown', 'trigger_walkToMonster', 1, 'walkToAFK', null],
    ['the order to stop', 'trigger_walkStop', undefined, 'walkStop', []],
  ] as const)('send the player %s', (_name, event, data, operation, expected) => {
    const walk = vi.spyOn(scene.walkTester, operation).mockReturnValue()
    order(event, data)
    expect(walk.mock.calls).toEqual(expected ? [expected] : [])
  })

  test('send the player to where a monster spawns, always to the same place', () => {
    const walk = vi.spyOn(scene.walkTester, 'walkToAFK').mockReturnValue()
    order('trigger_walkToMonster', monsters.greyWolf.id)
    order('trigger_walkToMonster', monsters.greyWolf.id)
    const row = gameData.allTemplates.monsterTemplateList.getMonster(monsters.greyWolf.id)!
    expect(row.birthPoints).toContainEqual(walk.mock.calls[0]![1])
    expect(walk.mock.calls).toEqual(Array(2).fill([maps.valley.id, row.rndPoints]))
  })

  test('teleport the player, and switch automatic fighting', () => {
    order('trigger_flyToMap', maps.valley.id)
    expect(scene.flyTester.doFly).toHaveBeenCalledWith(maps.valley.id)
    const { startAFK, stopAFK } = scene.attackTester
    order('sceneInfo_afkUpdate', true)
    expect([startAFK, stopAFK].map(spy => vi.mocked(spy).mock.calls.length)).toEqual([1, 0])
    order('sceneInfo_afkUpdate', false)
    expect([startAFK, stopAFK].map(spy => vi.mocked(spy).mock.calls.length)).toEqual([1, 1])
  })
})

test('a selection ring is created once, and reused when it is shown again', () => {
  const ring = controller.showRoleSelectView('sceneSelect1.png')
  expect(ring.parent).toBe(facade.layerManager.mapEffContainer)
  controller.hideRoleSelectView('sceneSelect2.png')
  expect(controller.showRoleSelectView('sceneSelect1.png')).toBe(ring)
  controller.hideRoleSelectView('sceneSelect1.png')
  expect(ring.parent).toBeNull()
  expect(controller.showRoleSelectView('sceneSelect1.png')).toBe(ring)
})
