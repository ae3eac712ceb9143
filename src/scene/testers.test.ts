import { beforeEach, describe, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { type FakeServer, request } from '../../tests/support/FakeServer'
import { openWorld } from '../../tests/support/openWorld'
import { recordTips } from '../../tests/support/recordTips'
import { SELF_ID } from '../../tests/support/Stage'
import { gameData } from '../core/roots'
import { ProtocolCodes } from '../data/ProtocolCodes'
import { DropInfo } from './models/DropInfo'
import type { ScenePlayerInfo } from './models/ScenePlayerInfo'
import type { SceneModule } from './SceneModule'

const MELEE = 30301

let world: ReturnType<typeof openWorld>
let scene: SceneModule
let server: FakeServer

beforeEach(() => {
  world = openWorld()
  ;({ scene, server } = world)
  gameData.currentMapId = maps.valley.id
})

test('only a player of the required level can teleport to a map', () => {
  const tips = recordTips()
  expect(scene.flyTester.doFly(maps.cave.id)).toBe(false)
  const self = world.addSelf()
  self.figureInfo.setLevel(0)
  server.takeRequests()
  expect(scene.flyTester.doFly(maps.cave.id)).toBe(false)
  expect([tips, server.takeRequests()]).toEqual([['等级不足'], []])
  self.figureInfo.setLevel(1)
  expect([scene.flyTester.doFly(maps.cave.id), scene.flyTester.doFly(99999)]).toEqual([true, false])
  expect(server.takeRequests()).toEqual([request(ProtocolCodes.MAP_FLY, '000007d1')])
})

test.each([
  ['that belongs to nobody', true, {}, true],
  ['of the local player', true, { ownerId: SELF_ID }, true],
  ['of another player', false, { ownerId: 9 }, true],
  ['that was already requested', false, { localPickEnable: false }, true],
  ['for an unknown bag, while one bag is full,', false, {}, false],
])('a drop %s can be picked up: %s', (_name, expected, values, hasPlace) => {
  vi.spyOn(gameData.itemInfoList, 'getHasPos').mockReturnValue(hasPlace)
  const drop = Object.assign(new DropInfo(scene), values)
  expect(scene.pickupTester.canPickup(drop)).toBe(expected)
})

describe('visibility', () => {
  let other: ScenePlayerInfo
  const isShown = () => scene.roleVisibleTester.checkPlayerShow(other)

  beforeEach(() => {
    world.addSelf()
    other = world.addPlayer(9, 300)
  })

  test('other players are shown as the settings say, enemies always, invisible players never', () => {
    expect(isShown()).toBe(true)
    gameData.gameSetting.showOtherPlayer = false
    expect(isShown()).toBe(false)
    gameData.copyInfo.currentId = MELEE
    other.warState = 1
    expect(isShown()).toBe(true)
    vi.spyOn(other.buffInfo, 'getIsWudi').mockReturnValue(true)
    expect([isShown(), scene.attackTester.playerCanBeAttack(other, false)]).toEqual([true, false])
    vi.spyOn(other.buffInfo, 'getIsHide').mockReturnValue(true)
    expect(isShown()).toBe(false)
  })

  test.each([1136, 1386])('NPCs and gates are shown up to one window width away: %i', width => {
    gameData.winWidth = width
    const { roleVisibleTester } = scene
    const isSeen = (x?: number) => [
      roleVisibleTester.checkNpcShow(other, x === undefined ? undefined : { x, y: 20 }),
      roleVisibleTester.checkGateShow(other, x === undefined ? undefined : { x, y: 20 }),
    ]
    // At the end of the map the player stands at the edge of the window.
    expect([isSeen(300 + width), isSeen(600 + width), isSeen()]).toEqual([
      [true, true],
      [false, false],
      [true, true],
    ])
  })

  test('pets are shown with their owners, except in some copies', () => {
    const pet = { ownerId: 9 } as Parameters<typeof scene.roleVisibleTester.checkPetShow>[0]
    const isPetShown = () => scene.roleVisibleTester.checkPetShow(pet)
    expect(isPetShown()).toBe(true)
    scene.getView(other)!.setShown(false)
    expect(isPetShown()).toBe(false)
    scene.getView(other)!.setShown(true)
    gameData.copyInfo.currentId = MELEE
    expect(isPetShown()).toBe(false)
  })
})
