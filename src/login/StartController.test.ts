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
/** The files that are on their way. */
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

/** In any order: each comes once, and the login needs all of them. */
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
    // Without them the game is played all the same.
    vi.spyOn(gameData, 'getAlert').mockReturnValue(Object.create({ show() {} }))
    files.get(path)!({ path, isLoaded: false, data: null })
  },
  world: () => facade.moduleManager.complete(),
}

/** The frames of all panels, which come while nobody waits for them. */
async function loadFrames() {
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
  'the login goes out when the last has come: %s',
  async (_text, order) => {
    vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
    const { sendLogin } = facade.accountMessageSender
    start.startController.loadTempAndDes()
    await loadFrames()
    for (const name of order) {
      expect(sendLogin).not.toHaveBeenCalled()
      arrivals[name]!()
    }
    expect(sendLogin).toHaveBeenCalledOnce()
  },
)

test('a connection that was lost before the last file came sends no login', () => {
  vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
  start.startController.loadTempAndDes()
  for (const name of ['connection', 'descriptions', 'world']) arrivals[name]!()
  isConnected = false
  arrivals.templates!()
  expect(facade.accountMessageSender.sendLogin).not.toHaveBeenCalled()
})

test('one question about the connection stands, however often it is lost', async () => {
  await loadInterface()
  start.startController.onConnectFail()
  start.startController.closeCallback()
  const texts = readScreen(facade.layerManager.panelLayer).map(({ text }) => text)
  expect(texts.filter(text => text.includes('重新连接'))).toEqual(['服务器连接断开，请重新连接'])
  // Of several only the last is seen: behind it lies no other one.
  Reflect.get(start.startController, 'connectionAlert').dispose()
  expect(facade.layerManager.isAsking).toBe(false)
})

test('only the last press of the enter button leads to a connection', () => {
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

test('without the layouts the application offers another try', async () => {
  const path = facade.resPath.getUIDataPath()
  const sayMissing = vi.spyOn(facade.gameScene, 'sayMissing').mockResolvedValue()
  const broken = new TextEncoder().encode('<html>')
  for (const data of [null, broken]) {
    const load = files.get(path)!
    files.delete(path)
    load({ path, isLoaded: data !== null, data })
    await vi.waitFor(() => expect(files.has(path)).toBe(true))
  }
  expect(sayMissing).toHaveBeenCalledTimes(2)
})

test('without the atlas of the interface, too', async () => {
  const loadAtlas = vi.spyOn(engine.files, 'loadAtlas')
  loadAtlas.mockRejectedValueOnce(new Error('404'))
  const sayMissing = vi.spyOn(facade.gameScene, 'sayMissing').mockResolvedValue()
  const showLoginView = vi.spyOn(start.startController, 'showLoginView').mockImplementation(() => {})
  const path = facade.resPath.getUIDataPath()
  files.get(path)!({ path, isLoaded: true, data: await engine.files.loadBytes(path) })
  await vi.waitFor(() => {
    engine.step()
    expect(showLoginView).toHaveBeenCalledOnce()
  })
  expect(sayMissing).toHaveBeenCalledOnce()
})

test('panels wait for all their frames, which are asked for again', async () => {
  vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
  vi.spyOn(engine.files, 'loadAtlas').mockRejectedValueOnce(new Error('damaged'))
  const setup = vi.spyOn(facade.layerManager, 'setupUIPanel').mockImplementation(() => {})
  const sayMissing = vi.spyOn(facade.gameScene, 'sayMissing').mockImplementation(async () => {
    expect(setup).not.toHaveBeenCalled()
  })
  start.startController.loadTempAndDes()
  await vi.waitFor(() => {
    engine.step()
    expect(setup).toHaveBeenCalledOnce()
  })
  expect(sayMissing).toHaveBeenCalledOnce()
})

test('descriptions that are damaged are asked for again, and then there is no second login', () => {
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

test('between the roles and the first map the player looks at the loading panel, unless the connection ends', async () => {
  await loadInterface()
  const panel = { show: vi.fn(), hide: vi.fn(), setValue: vi.fn(), getPercent: () => 5 }
  facade.panelQuote.makeLoadingPanel = () => panel
  gameData.accountInfo.clearAllView()
  expect([panel.show.mock.calls.length, panel.hide.mock.calls.length]).toEqual([1, 0])
  start.startController.closeCallback()
  expect(panel.hide).toHaveBeenCalledOnce()
})
