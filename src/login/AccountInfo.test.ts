import { beforeEach, describe, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import type { AccountInfo } from './AccountInfo'
import type { AreaRecord } from './ServerArea'
import type { ServerRecord } from './ServerItem'

let account: AccountInfo
let urls: string[]
let answer: string | null

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  makeRoots({ isNoSdkOrTestSdk: false, lastServerUrl: 'http://login/last?u={0}&s={1}&a={2}' })
  account = gameData.accountInfo
  urls = []
  vi.spyOn(facade.resourceManager, 'loadRemoteTxt').mockImplementation((path, callback) => {
    urls.push(path)
    callback?.({ path, isLoaded: answer !== null, data: answer })
  })
})

function area(name: string, state: string, ...servers: ServerRecord[]): AreaRecord {
  return {
    ai: { name, st: state, pre: 'http://login/address?sid=', suf: '&x', msg: '关闭', p: '1' },
    sl: servers,
  }
}

test('the login reply sets the account and the server that the player used last', () => {
  const setAgentId = vi.spyOn(gameData.gameConfig, 'setAgentId')
  account.parseUserInfo({
    ...{ time: '1700000000', sign: 'ab', un: 'web_yun_zi', aid: '9', im: '1', md: '1', access_token: 'cd' },
    asl: { 1: area('一区', '2', { sid: '11', tt: 1 }), 2: area('二区', '1', { sid: 21, tt: 1 }) },
    ls: [
      { aid: '1', sid: '11' },
      { aid: '2', sid: '21' },
    ],
  })
  expect(account).toMatchObject({ time: 1700000000, userName: 'web_yun_zi', agentId: 9, orderMD5Type: 1 })
  expect(account.getShortAccount()).toBe('yun_zi')
  expect(account.getCurrent()!.name).toBe('一区1服')
  expect(setAgentId).toHaveBeenCalledWith(9)
  expect([account.dataComplete, account.isLoaded()]).toEqual([true, false])
})

describe('the list of servers', () => {
  test("takes a missing state, message or pay mark of a server from the server's area", () => {
    const own = { sid: 12, st: '4', msg: '满', p: '0' }
    account.parseServerList({ asl: { 1: area('一区', '3', { sid: 11, st: '0' }, own) } }, true)
    const [inherited, stated] = account.serverList[0]!.list
    expect(inherited).toMatchObject({ state: 3, msg: '关闭', isPay: true })
    expect(stated).toMatchObject({ state: 4, msg: '满', isPay: false })
  })

  test('can contain a single server in place of an array', () => {
    account.parseServerList({ asl: { 1: { ...area('一区', '1'), sl: { sid: 11 } } } }, true)
    expect(account.getInfo(1, 11, true)!.id).toBe(11)
  })

  test('sorts the newest servers by state, and then by area', () => {
    const asl = {
      1: area('一区', '1', { sid: 11 }, { sid: 12, st: 5 }),
      2: area('二区', '3', { sid: 21 }, { sid: 22, st: 1 }, { sid: 23, st: 1 }),
    }
    account.parseServerList({ asl }, true)
    expect(account.getNewServerList(9).map(({ id }) => id)).toEqual([22, 23, 11, 21, 12])
    expect(account.getInfo(0, 11)!.id).toBe(22)
    expect(account.getInfo(0, 11, true)).toBeUndefined()
  })

  test('skips areas without servers or without a description', () => {
    const { ai } = area('一区', '1')
    const empty = Object.fromEntries([undefined, null, []].map((sl, i) => [i + 1, { ai, sl }]))
    account.parseServerList({ asl: { ...empty, 4: null, 5: area('五区', '1', { sid: 51 }) } }, true)
    expect(account.getCurrent()!.name).toBe('五区服')
    expect(account.isLoaded()).toBe(true)
  })

  test('keeps the chosen server when it is loaded again', () => {
    const parse = (st: number) =>
      account.parseServerList({ asl: { 1: area('一区', '1', { sid: 11 }, { sid: 12, st }) } }, true)
    parse(2)
    account.setCurrent(account.getInfo(1, 12, true))
    parse(5)
    expect(account.getCurrent()).toMatchObject({ id: 12, isUnderMaintenance: true })
    account.clearData()
    expect(account.getCurrent()).toBeUndefined()
  })
})

describe('the address of a server', () => {
  function ask(record: ServerRecord) {
    account.parseServerList({ asl: { 1: area('一区', '1', record) } }, true)
    const addresses: unknown[] = []
    const server = account.getInfo(1, 11)!
    server.getIPPort((...address) => addresses.push(address))
    server.getIPPort((...address) => addresses.push(address))
    return { addresses, server }
  }

  test('is not requested if the server list contains it', () => {
    expect(ask({ sid: 11, ip: '10.0.0.1:900' }).addresses).toEqual(Array(2).fill(['10.0.0.1', 900]))
    expect(urls).toEqual([])
  })

  test.each(['host', 'a:b:c'])('is requested each time if the server list only contains %j', ip => {
    answer = '{"ip":"10.0.0.2","port":"901","position":3,"num":"5","low":2}'
    const { addresses, server } = ask({ sid: 11, ip })
    expect(addresses).toEqual(Array(2).fill(['10.0.0.2', 901]))
    expect(urls).toEqual(Array(2).fill('http://login/address?sid=11&x'))
    expect(server).toMatchObject({ selfRankPos: 3, totalRank: 5, lowValue: 2 })
  })

  test.each([null, '', '<html>'])('is undefined if the reply is %j', text => {
    answer = text
    expect(ask({ sid: 11 }).addresses).toEqual(Array(2).fill([undefined, 0]))
  })
})

test('the URL that reports the chosen server contains the escaped user name', () => {
  account.parseServerList({ asl: { 3: area('三区', '1', { sid: 31 }) } }, true)
  account.userName = 'a&s=1'
  account.uploadLastServer()
  expect(urls).toEqual(['http://login/last?u=a%26s%3D1&s=31&a=3'])
})
