import { expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { ModuleBase } from '../core/ModuleBase'
import { facade, gameData } from '../core/roots'
import { AnimaTypeTable } from '../data/AnimaTypeTable'
import { CommonStaticType } from '../data/CommonStaticType'
import { EventNames } from '../data/EventNames'
import { ModuleIds } from '../data/ModuleIds'
import { engine } from '../engine/engine'
import { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { makeGameConfig } from '../host/GameConfig'
import { GameScene } from '../host/GameScene'
import { SdkBridge } from '../platform/SdkBridge'
import { GameStart } from './GameStart'

function start(sdkId: number) {
  const scene = new GameScene(
    Object.assign(makeGameConfig(new URLSearchParams(), 'http://sandbox'), { sdkId }),
  )
  engine.scene = scene
  new GameStart(scene)
}

test('the login opens as soon as its module is registered', () => {
  start(101)
  const login = new (class extends ModuleBase {
    override setup = vi.fn()
  })()
  facade.moduleManager.setMaker(ModuleIds.startLib, () => login)
  engine.step()
  expect(login.setup).toHaveBeenCalledOnce()
  expect(gameData.sources).toBe('default')
})

test('builds for platform 103 use fixed service addresses', () => {
  start(101)
  expect(gameData.gameConfig.loginUrl).toMatch(/^http:\/\/sandbox/)
  start(103)
  const { loginUrl, serverUrl, uploadVoiceUrl } = gameData.gameConfig
  for (const url of [loginUrl, serverUrl, uploadVoiceUrl]) expect(url).not.toContain('sandbox')
  expect(serverUrl).toContain('get_server.php?agent_id={0}&user_name={1}')
})

test.each([
  ['1.2.9', false],
  ['1.0', false],
  ['1.3.0', true],
  ['2.1.0', true],
  ['1', true],
])('application version %s can record voice messages: %s', (version, canRecord) => {
  vi.spyOn(SdkBridge.prototype, 'getVerionCode').mockReturnValue(version)
  expect(makeRoots().gameData.isCanVoice).toBe(canRecord)
  vi.restoreAllMocks()
})

test('a figure id without a template is drawn as a player', () => {
  makeRoots()
  const kind = CommonStaticType.style_player
  const info = facade.getCharacterInfo(4711, AnimaTypeTable.stand)
  expect(info.getSourceType()).toBe(kind)
  expect(info.getStyleList()).toEqual({ [kind]: 4711 })
})

test('a click zone cannot be replaced before it is cleared', () => {
  makeRoots()
  const [first, second] = [vi.fn(), vi.fn()]
  facade.setClickZone(1, 100, 50, 20, 10, first)
  facade.setClickZone(1, 0, 0, 1, 1, second)
  expect(facade.clickZoneList[1]).toEqual({ left: 90, right: 110, bottom: 45, top: 55, callback: first })
  facade.clearClickZone(1)
  facade.setClickZone(1, 0, 0, 2, 2, second)
  expect(facade.clickZoneList[1]?.callback).toBe(second)
})

test('listeners of a logout still see the old data, and the next login reuses the player object', () => {
  makeRoots()
  const player = new SelfPlayerInfo()
  player.exp = 500
  gameData.selfPlayerInfo = player
  gameData.guideCopyId = 7
  const seen: unknown[] = []
  const look = () => seen.push(gameData.selfPlayerInfo?.exp, gameData.guideCopyId)
  facade.dispatcher.addEventListener(EventNames.common_clearAllData, look, seen)
  facade.clearAll()
  expect(seen).toEqual([500, 7])
  expect(gameData.selfPlayerInfo).toBe(player)
  expect([player.exp, gameData.guideCopyId]).toEqual([0, 0])
})

test('resource packs count as missing until all are downloaded', () => {
  makeRoots()
  expect(gameData.needLoadExtSource()).toBe(false)
  makeRoots({ plusList: ['pack'] })
  expect(gameData.needLoadExtSource()).toBe(true)
  gameData.kuozhanList = []
  expect(gameData.needLoadExtSource()).toBe(false)
  gameData.kuozhanList = ['pack']
  expect(gameData.needLoadExtSource()).toBe(true)
  gameData.kuozhanIsComplate = true
  expect(gameData.needLoadExtSource()).toBe(false)
})
