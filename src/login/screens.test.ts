import { beforeEach, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../tests/support/countLiveObjects'
import { readScreen } from '../../tests/support/readScreen'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import type { Label } from '../engine/Label'
import { filled } from '../net/wire'
import { RoleSummary } from './RoleSummary'
import { StartModule } from './StartModule'

let start: StartModule

beforeEach(async () => {
  makeRoots()
  const { accountInfo } = gameData
  const area = {
    ai: { name: '青竹', st: 1, pre: 'http://localhost/', suf: '' },
    sl: [{ sid: 1 }, { sid: 2 }],
  }
  accountInfo.parseServerList({ asl: { 1: area, 2: area }, ls: [{ aid: 1, sid: 2 }] }, true)
  accountInfo.roleList = [filled(RoleSummary, { userId: 7, level: 30, nickName: '青云', career: 1 })]
  vi.spyOn(facade.resourceManager, 'loadRemoteTxt').mockImplementation(() => {})
  vi.spyOn(facade.templateLoader, 'load').mockImplementation(() => {})
  start = new StartModule()
  start.setup()
  await vi.waitFor(async () => {
    await play(1)
    expect(start.startLoginView).not.toBeNull()
  })
})

async function play(frames: number) {
  for (let i = 0; i < frames; i++) {
    engine.step()
    await new Promise(setImmediate)
  }
  await vi.waitFor(() => expect(engine.files.pending).toBe(0))
}

test('closed login screens leave no objects behind', async () => {
  const { startController } = start
  const screens: (() => void)[] = [
    () => startController.showLoginView(),
    () => startController.doShowServerView(),
    () => startController.showChoiseRolePanel(),
    () => startController.showDeleteRolePanel(7),
    () => startController.showCreateRolePanel(),
  ]
  const openAll = async (times: number) => {
    for (let i = 0; i < times; i++) {
      for (const open of screens) open()
      await play(10)
      facade.layerManager.closeAllPanels()
    }
    await play(40)
    return countLiveObjects()
  }
  const before = await openAll(10)
  expect(await openAll(20)).toEqual(before)
  const { startLoginView, startServerPanel, selectRolePanel, createRolePanel, deleteRolePanel } = start
  const open = [startLoginView, startServerPanel, selectRolePanel, createRolePanel, deleteRolePanel]
  expect(open).toEqual(Array(5).fill(null))
})

test('the version line shows one text after the other, and then the first one again', () => {
  const view = start.startLoginView!
  const label = view.getChildByName<Label>('versionLabel')!
  const texts = [label.text]
  for (let i = 0; i < 5; i++) {
    view.changeVersionLabel()
    texts.push(label.text)
  }
  expect(texts.map(text => text.split(/[:：]/)[0])).toEqual([
    '版本号',
    'sdkid',
    'account',
    'verUrl',
    'loginUrl',
    '版本号',
  ])
})

test('the server that was used last is selected, unless the player has chosen another one', () => {
  const { accountInfo } = gameData
  const [first, last] = accountInfo.serverList[0]!.list
  vi.spyOn(facade.sdk, 'getLocalServer').mockReturnValue([1, 2])
  const [path, callback] = vi.mocked(facade.resourceManager.loadRemoteTxt).mock.lastCall!
  const arrive = () => callback?.({ path, isLoaded: true, data: '{"rs":1,"data":{}}' })
  arrive()
  expect(accountInfo.getCurrent()).toBe(last)
  accountInfo.setCurrent(first)
  arrive()
  expect(accountInfo.getCurrent()).toBe(first)
})

test.each([
  [
    'the servers that were used last, with flags on new and crowded ones',
    [5, 2, 4],
    '1新 3新 最近登录 5 2新 4',
  ],
  ['the newest server if the one that was used last no longer exists', [9], '1新 3新 最近登录 1新'],
  ['only the newest servers to a new player', [], '1新 3新'],
])('the server selection shows %s', async (_how, last, shown) => {
  const { accountInfo } = gameData
  const sl = [1, 2, 3, 4, 5].map(sid => ({ sid, tt: sid, st: sid }))
  accountInfo.clearData()
  accountInfo.parseServerList({ asl: { 1: { ai: {}, sl } }, ls: last.map(sid => ({ aid: 1, sid })) }, true)
  start.startController.doShowServerView()
  await play(30)
  const texts = readScreen(start.startServerPanel!).map(({ name, text }) =>
    name === 'stateImg' ? '新' : text,
  )
  const read = texts.filter(text => /^\d服$|新$|最近登录/.test(text)).join(' ')
  expect(read.replaceAll('服', '').replaceAll(' 新', '新')).toBe(shown)
})
