import { beforeEach, expect, test, vi } from 'vitest'
import { loadInterface } from '../../tests/support/loadInterface'
import { readScreen } from '../../tests/support/readScreen'
import { makeRoots } from '../../tests/support/roots'
import type { LoadedFile } from '../core/ResourceManager'
import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import { StartModule } from './StartModule'

let start: StartModule
let isConnected: boolean
/** Callbacks of the files that are being loaded, by path. */
let files: Map<string, (file: LoadedFile<Uint8Array>) => unknown>
let texts: ((answer: string) => void)[]

beforeEach(() => {
  makeRoots()
  files = new Map()
  texts = []
  isConnected = false
  const { resourceManager, messageManager, accountMessageSender } = facade
  vi.spyOn(resourceManager, 'loadBinary').mockImplementation((path, callback, target) => {
    files.set(path, file => callback?.call(target, file))
  })
  vi.spyOn(resourceManager, 'loadRemoteTxt').mockImplementation((path, callback) => {
    texts.push(data => callback?.({ path, isLoaded: true, data }))
  })
  vi.spyOn(messageManager, 'isConnect').mockImplementation(() => isConnected)
  vi.spyOn(messageManager, 'connect').mockImplementation(() => {})
  vi.spyOn(accountMessageSender, 'sendLogin')
  start = new StartModule()
  start.setup()
})

/** What the login waits for. It can arrive in any order. */
const arrivals: Readonly<Record<string, () => unknown>> = {
  connection() {
    isConnected = true
    start.startController.onConnected()
  },
  templates() {
    const [callback, target] = vi.mocked(facade.templateLoader.load).mock.lastCall!
    callback.call(target)
  },
  descriptions() {
    const path = facade.resPath.getDescriptPath()
    // The login does not need the descriptions: if they are missing, it only shows an alert.
    vi.spyOn(gameData, 'getAlert').mockReturnValue(Object.create({ show() {} }))
    files.get(path)!({ path, isLoaded: false, data: null })
  },
  world: () => facade.moduleManager.complete(),
}

/** Waits until the atlases of all panels are loaded. */
async function loadPanelAtlases() {
  const setup = vi.spyOn(facade.layerManager, 'setupUIPanel').mockImplementation(() => {})
  await vi.waitFor(() => {
    engine.step()
    expect(setup).toHaveBeenCalled()
  })
}

function permute(names: readonly string[]): string[][] {
  if (names.length < 2) return [[...names]]
  return names.flatMap(name => permute(names.filter(other => other !== name)).map(rest => [name, ...rest]))
}

test.each(permute(Object.keys(arrivals)).map(order => [order.join(', '), order] as const))(
  'the login is sent after the last of these has arrived: %s',
  async (_text, order) => {
    vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
    const { sendLogin } = facade.accountMessageSender
    start.startController.loadTempAndDes()
    await loadPanelAtlases()
    for (const name of order) {
      expect(sendLogin).not.toHaveBeenCalled()
      arrivals[name]!()
    }
    expect(sendLogin).toHaveBeenCalledOnce()
  },
)

test('no login is sent if the connection was lost before the last file arrived', () => {
  vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
  start.startController.loadTempAndDes()
  for (const name of ['connection', 'descriptions', 'world']) arrivals[name]!()
  isConnected = false
  arrivals.templates!()
  expect(facade.accountMessageSender.sendLogin).not.toHaveBeenCalled()
})

test('only one alert about a lost connection is open, however often it is lost', async () => {
  await loadInterface()
  start.startController.onConnectFail()
  start.startController.closeCallback()
  const texts = readScreen(facade.layerManager.panelLayer).map(({ text }) => text)
  expect(texts.filter(text => text.includes('重新连接'))).toEqual(['服务器连接断开，请重新连接'])
  // There is no other alert behind the visible one.
  Reflect.get(start.startController, 'connectionAlert').dispose()
  expect(facade.layerManager.hasQuestion).toBe(false)
})

test('a player who enters two servers in a row is connected to the second one only', () => {
  const { messageManager } = facade
  const list = { ai: { name: '一区', st: 1, pre: '', suf: '' }, sl: [{ sid: 1 }, { sid: 2 }] }
  gameData.accountInfo.parseServerList({ asl: { 1: list } }, true)
  const [first, second] = gameData.accountInfo.serverList[0]!.list
  const close = vi.spyOn(messageManager, 'close')
  start.startController.enterServer(first!, '青云')
  start.startController.enterServer(second!, '青云')
  expect(close, 'the first server may still answer').toHaveBeenCalledTimes(2)
  texts[1]!('{"ip":"10.0.0.2","port":2}')
  texts[0]!('{"ip":"10.0.0.1","port":1}')
  expect(vi.mocked(facade.messageManager.connect).mock.calls).toEqual([['10.0.0.2', 2]])
})

test('the player can try again if the layouts are missing or damaged', async () => {
  const path = facade.resPath.getUIDataPath()
  const askToRetry = vi.spyOn(facade.gameScene, 'askToRetry').mockResolvedValue()
  const broken = new TextEncoder().encode('<html>')
  for (const data of [null, broken]) {
    const load = files.get(path)!
    files.delete(path)
    load({ path, isLoaded: data !== null, data })
    await vi.waitFor(() => expect(files.has(path)).toBe(true))
  }
  expect(askToRetry).toHaveBeenCalledTimes(2)
})

test('the player can try again if the atlas of the login screen is missing', async () => {
  const loadAtlas = vi.spyOn(engine.files, 'loadAtlas')
  loadAtlas.mockRejectedValueOnce(new Error('404'))
  const askToRetry = vi.spyOn(facade.gameScene, 'askToRetry').mockResolvedValue()
  const showLoginView = vi.spyOn(start.startController, 'showLoginView').mockImplementation(() => {})
  const path = facade.resPath.getUIDataPath()
  files.get(path)!({ path, isLoaded: true, data: await engine.files.loadBytes(path) })
  await vi.waitFor(() => {
    engine.step()
    expect(showLoginView).toHaveBeenCalledOnce()
  })
  expect(askToRetry).toHaveBeenCalledOnce()
})

test('the panels are set up only when all their atlases are loaded, if need be after a retry', async () => {
  vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
  vi.spyOn(engine.files, 'loadAtlas').mockRejectedValueOnce(new Error('damaged'))
  const setup = vi.spyOn(facade.layerManager, 'setupUIPanel').mockImplementation(() => {})
  const askToRetry = vi.spyOn(facade.gameScene, 'askToRetry').mockImplementation(async () => {
    expect(setup).not.toHaveBeenCalled()
  })
  start.startController.loadTempAndDes()
  await vi.waitFor(() => {
    engine.step()
    expect(setup).toHaveBeenCalledOnce()
  })
  expect(askToRetry).toHaveBeenCalledOnce()
})

test('a damaged file of game texts can be loaded again without a second login', () => {
  vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
  const show = vi.fn()
  vi.spyOn(gameData, 'getAlert').mockReturnValue(Object.create({ show }))
  const init = vi.spyOn(facade.descriptTable, 'init').mockImplementation(() => {})
  const path = facade.resPath.getDescriptPath()
  start.startController.loadTempAndDes()
  const load = files.get(path)!
  files.delete(path)
  load({ path, isLoaded: false, data: null })
  const [, text, , , target, again] = show.mock.lastCall!
  expect([text.startsWith('解析描述表出错'), files.has(path)]).toEqual([true, false])
  again.call(target)
  const { checkAllReady } = start.startController
  start.startController.checkAllReady = vi.fn(checkAllReady)
  files.get(path)!({ path, isLoaded: true, data: new Uint8Array() })
  expect(init).toHaveBeenCalledOnce()
  expect(start.startController.checkAllReady).not.toHaveBeenCalled()
})

test('the loading panel opens after the role selection, and closes if the connection is lost', async () => {
  await loadInterface()
  const panel = { show: vi.fn(), hide: vi.fn(), setValue: vi.fn(), getPercent: () => 5 }
  facade.panelQuote.makeLoadingPanel = () => panel
  gameData.accountInfo.clearAllView()
  expect([panel.show.mock.calls.length, panel.hide.mock.calls.length]).toEqual([1, 0])
  start.startController.closeCallback()
  expect(panel.hide).toHaveBeenCalledOnce()
})
