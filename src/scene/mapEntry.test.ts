import { beforeEach, describe, expect, test, vi } from 'vitest'
import { maps, monsters, skills } from '../../sandbox/content/ids'
import { playFrames } from '../../tests/support/FakeFiles'
import { type FakeServer, request } from '../../tests/support/FakeServer'
import { needContent } from '../../tests/support/needContent'
import { openWorld } from '../../tests/support/openWorld'
import { SELF_ID } from '../../tests/support/Stage'
import { hex16, hex32, hex64 } from '../../tests/support/wireHex'
import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { ProtocolCodes } from '../data/ProtocolCodes'
import { engine } from '../engine/engine'
import type { SceneModule } from './SceneModule'

let scene: SceneModule
let server: FakeServer

beforeEach(() => {
  needContent()
  const { device } = engine.files
  ;({ scene, server } = openWorld())
  engine.files.device = device
  vi.restoreAllMocks()
  let percent = 0
  facade.panelQuote.makeLoadingPanel = () => ({
    show() {},
    hide() {},
    setValue: value => (percent = value),
    getPercent: () => percent,
  })
  facade.firstPreLoad.isComplete = () => true
})

const start = { x: 1800, y: 1500 }
const SELF = `${hex64(SELF_ID)} 00000000 ${hex64(200)} ${hex64(150)}
  "宁采" 0009 02 0003 04 00 00 ${hex64(0)} "" 00 0000 00 00000010 00000000
  64 ${hex16(start.x)} ${hex16(start.y)} ${hex64(0)} 00 00 00 00000000 80000001 00 0000 0000`

const WOLF = `${hex32(5)} ${hex32(monsters.greyWolf.id)} 00000000 ${hex32(1900)} ${hex32(1500)}
  ${hex64(100)} ${hex64(100)} 64 80000001 0000 00`

const enter = (mapId: number) =>
  server.send(ProtocolCodes.MAP_ENTER, hex32(mapId) + hex32(start.x) + hex32(start.y))
const addSelf = () => server.send(ProtocolCodes.MAP_USER_ADD, `0001 ${SELF}`)

/** Plays frames, and waits after each one until all requested files are loaded. */
async function playLoaded(frames: number) {
  for (let i = 0; i < frames; i++) {
    await playFrames(1)
    while (engine.files.pending > 0) await new Promise(resolve => setImmediate(resolve))
  }
}

/** Checks that the player is on the map and can walk. */
async function play() {
  await playLoaded(120)
  const self = scene.sceneInfo.scenePlayerList.selfPlayer
  expect([self?.getPos(), facade.panelQuote.getLoadingPercent()]).toEqual([start, 0])
  server.takeRequests()
  scene.walkTester.walkToPoint(gameData.currentMapId, { x: start.x + 100, y: start.y })
  expect(server.takeRequests()[0]?.[0]).toBe(ProtocolCodes.PLAYER_MOVE)
  await playFrames(40)
  expect(self!.getPos().x).toBe(start.x + 100)
}

test('after entering a map the client asks once for the surroundings, and the player can walk', async () => {
  server.takeRequests()
  enter(maps.valley.id)
  await playLoaded(5)
  expect(server.takeRequests()).toEqual([request(ProtocolCodes.MAP_ROUND_INFO)])
  addSelf()
  await play()
})

test('a logout clears the map, and the next login waits for the server', async () => {
  enter(maps.valley.id)
  addSelf()
  await play()
  const { sceneNpcList, sceneGateList } = scene.sceneInfo
  const known = () => [
    sceneNpcList.getNpcs().size,
    sceneGateList.gateList.size,
    facade.layerManager.mapLayer.children.length,
  ]
  expect(known()).not.toContain(0)
  facade.dispatcher.tell(EventNames.common_clearAllData)
  expect(known()).toEqual([0, 0, 0])
  // After the login the loading bar stands at this value.
  facade.panelQuote.setLoadingPercent(5)
  scene.reenter()
  await playLoaded(200)
  expect(facade.panelQuote.getLoadingPercent()).toBe(5)
  enter(maps.valley.id)
  addSelf()
  await play()
  expect(known()).not.toContain(0)
})

test('the player cannot walk, ride or teleport before he is on the map', async () => {
  enter(maps.valley.id)
  addSelf()
  await play()
  enter(maps.city.id)
  addSelf()
  server.takeRequests()
  scene.walkTester.walkToPoint(maps.city.id, { x: start.x + 100, y: start.y })
  scene.walkTester.doRider(true)
  scene.walkTester.walkToPoint(maps.cave.id, start)
  facade.dispatcher.tell(EventNames.trigger_flyToMap, maps.cave.id)
  expect(server.takeRequests()).toEqual([])
  await play()
})

describe('the player can enter a map, though the server', () => {
  test.each<[name: string, confuse: () => unknown]>([
    ['sends his data before the map file is loaded', () => [enter(maps.valley.id), addSelf()]],
    [
      'sends everything twice',
      () => [enter(maps.valley.id), addSelf(), enter(maps.valley.id), addSelf(), addSelf()],
    ],
    [
      'sends him to another map in the middle of an entry',
      () => [enter(maps.cave.id), addSelf(), enter(maps.valley.id), addSelf()],
    ],
    ['sends him to an unknown map first', () => [enter(77777), addSelf(), enter(maps.valley.id), addSelf()]],
    [
      'reports an attack on him before he is there',
      () => {
        enter(maps.valley.id)
        server.send(ProtocolCodes.MAP_MONSTER_UPDATE, `00000002 ${WOLF} ${WOLF}`)
        server.send(
          ProtocolCodes.TARGET_ATTACK,
          `08 ${hex64(5)} ${hex32(skills.slash.id)} 01 ${hex64(SELF_ID)} 01`,
        )
        addSelf()
      },
    ],
  ])('%s', async (_name, confuse) => {
    confuse()
    await play()
  })

  test('did not answer before the last logout', async () => {
    enter(maps.valley.id)
    await playFrames(10)
    scene.sceneController.gotoMap(-1)
    facade.dispatcher.tell(EventNames.common_clearAllData)
    server.takeRequests()
    scene.reenter()
    expect(server.takeRequests()).toEqual([request(ProtocolCodes.MAP_ENTER, 'ffffffff')])
    enter(maps.valley.id)
    addSelf()
    await play()
  })

  test('sends damaged messages', async () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {})
    enter(maps.valley.id)
    addSelf()
    await playLoaded(120)
    server.send(ProtocolCodes.MAP_MONSTER_UPDATE, `00000001 ${WOLF}`)
    // The same random bytes in each run. Small numbers are often valid, so they can do more harm.
    let seed = 1
    const next = (end: number) => {
      seed = (seed * 48271) % 2147483647
      return seed % end
    }
    const isOfScene = (code: number) => Math.floor(code / 1000) === 12 || Math.floor(code / 1000) === 23
    const codes = Object.values(ProtocolCodes).filter(isOfScene)
    const harmless = codes.filter(code => code !== ProtocolCodes.MAP_ENTER)
    for (let i = 0; i < 2000; i++) {
      const noise = Array.from({ length: next(80) }, () => next(9).toString(16).padStart(2, '0')).join('')
      server.send(harmless[next(harmless.length)]!, noise)
    }
    await playFrames(200)
    // Only messages that end too early may be reported as errors.
    const isTooShort = (reason: Error) => (reason.cause ?? reason) instanceof RangeError
    expect(error.mock.calls.filter(([reason]) => !isTooShort(reason))).toEqual([])
    enter(maps.valley.id)
    addSelf()
    await play()
  })
})
