import { beforeEach, describe, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { PayTemplateInfo } from '../data/templates/PayTemplateList'
import { engine } from '../engine/engine'
import { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { BridgeCall, BridgeReport } from '../host/bridgeCodes'
import type { GameConfig } from '../host/GameConfig'
import { filled } from '../net/wire'
import type { NativeObject, ReportHandler } from './NativeObject'
import { SdkBridge } from './SdkBridge'

/** A fake application that records all calls. */
class Application implements NativeObject {
  calls: unknown[][] = []
  answers: Record<number, string | number> = {}
  readonly store: Record<string, string> = {}
  private readonly handlers: [number, ReportHandler][] = []

  jsCall(call: readonly unknown[]) {
    this.calls.push([...call])
    return this.answers[Number(call[0])]
  }

  addCallback(code: number, handler: ReportHandler) {
    this.handlers.push([code, handler])
  }

  removeCallback(code: number, handler: ReportHandler) {
    const index = this.handlers.findIndex(([known, other]) => known === code && other === handler)
    if (index >= 0) this.handlers.splice(index, 1)
  }

  writeKV(key: string, value: string) {
    this.store[key] = value
  }

  readKV(key: string) {
    return this.store[key]
  }

  getVerionCode() {
    return '2.1'
  }

  report(code: number, value = '') {
    for (const [known, handler] of [...this.handlers]) if (known === code) handler(value)
  }

  get handlerCount() {
    return this.handlers.length
  }

  callsOf(code: number) {
    return this.calls.filter(call => call[0] === code)
  }
}

let application: Application
let sdk: SdkBridge
let urls: string[]

function start(config: Partial<GameConfig> = {}) {
  const urlsOfBuild = { billUrl: 'http://bill/o', payUrl: 'http://pay', uploadVoiceUrl: 'http://v{0}/up' }
  makeRoots({
    isNoSdkOrTestSdk: false,
    ...urlsOfBuild,
    downloadVoiceUrl: 'http://v{0}/down?n={1}',
    ...config,
  })
  application = new Application()
  sdk = new SdkBridge(application)
  urls = []
  vi.spyOn(facade.resourceManager, 'loadRemoteTxt').mockImplementation(url => void urls.push(url))
  const player = new SelfPlayerInfo()
  Object.assign(player, { userId: 1001, nick: '云', level: 30, vipLevel: 5, serverId: 301, clubName: '青云' })
  Object.assign(player, { shortAccount: 'a&b', createRoleTime: 10000, levelUpTime: 11000 })
  player.moneyInfo.list = [500, 0, 70, 0, 0, 0]
  gameData.selfPlayerInfo = player
  gameData.accountInfo.serverId = 301
  gameData.accountInfo.serverName = '一区1服'
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  start()
})

describe('the platform login', () => {
  test.each([
    ['succeeds', BridgeReport.CALL_SDKLOGINSUCCESS, true],
    ['fails', BridgeReport.CALL_SDKLOGINERROR, false],
    ['is cancelled', BridgeReport.CALL_SDKLOGCANCEL, false],
  ])('calls back only the latest request when it %s, and only once', (_how, code, isSuccess) => {
    const before = application.handlerCount
    const answers: unknown[] = []
    sdk.showLogin(() => answers.push('forgotten'))
    sdk.showLogin((...answer) => answers.push(answer))
    application.report(code, 'account=a')
    application.report(code, 'account=b')
    expect(answers).toEqual([[isSuccess, 'account=a']])
    expect(application.handlerCount).toBe(before)
  })
})

test("the platform gets the player's data, with times in seconds", () => {
  sdk.setPlayerInfo()
  const values = [1001, '云', 30, 500, 301, '一区1服', undefined, 5, 'a&b', 10, 11]
  expect(application.calls).toEqual([[BridgeCall.JS_SENDDATA, 'setPlayerInfo', ...values]])
})

describe('a payment', () => {
  const template = filled(PayTemplateInfo, { price: 6, unit: '元', count: 60, payType: 1, produceId: 'p6' })

  test.each([0, 1])('sends its bill number, as an MD5 digest if the login asked for it (%d)', md => {
    gameData.accountInfo.orderMD5Type = md
    gameData.gameConfig.agentId = 9
    gameData.serverTime.syncTime(7)
    sdk.pay(template, () => {})
    const text = '7000_301_1_a&b'
    const bill = md === 1 ? facade.stringUtils.md5(text) : text
    const who = [301, 1001, 'a&b', '云', 30, 5]
    const what = [6, '元', 60, bill, 'http://pay', 500, '青云', '一区1服', 'p6', 'vexomendflag']
    expect(application.calls).toEqual([[BridgeCall.JS_SHOWPAYPAGE, ...who, ...what]])
    const sent = Object.fromEntries(new URL(urls[0]!).searchParams)
    expect(sent).toEqual({ a: '9', s: '301', u: 'a&b', t: '7000', m: '6', o: bill, tp: '1' })
  })

  test('calls back only the latest request, and only once', () => {
    const answers: unknown[] = []
    sdk.pay(template, () => answers.push('forgotten'))
    sdk.pay(template, (...answer) => answers.push(answer))
    application.report(BridgeReport.CALL_SDKPAYFAILED, 'no money')
    application.report(BridgeReport.CALL_SDKPAYSUCCESS)
    expect(answers).toEqual([[1, 'no money']])
  })

  test('is not sent in a build without a platform', () => {
    start({ isNoSdkOrTestSdk: true })
    sdk.pay(template, () => {})
    sdk.setPlayerInfo()
    expect([application.calls, urls]).toEqual([[], []])
  })
})

describe('voice messages', () => {
  test('are transferred one after the other, each with its own answer', () => {
    const answers: unknown[] = []
    const note = (...answer: unknown[]) => void answers.push(answer)
    sdk.downloadVoice('1_1', note)
    sdk.downloadVoice('1_2', note)
    expect(application.callsOf(BridgeCall.JS_DOWNLOADFILE)).toHaveLength(1)
    application.report(BridgeReport.CALL_DOWNLOADFILE, '1')
    application.report(BridgeReport.CALL_DOWNLOADFILE, '0,ok')
    application.report(BridgeReport.CALL_DOWNLOADFILE, '0,ok')
    expect(answers).toEqual([
      [false, '1_1'],
      [true, '1_2'],
    ])
    sdk.uploadVoice('1_3', note, { uid: 7, nick: '云' })
    application.report(BridgeReport.CALL_UPLOADFILE, '0,saved')
    expect(answers[2]).toEqual([true, 'saved'])
    expect(application.calls.at(-1)).toEqual([54, 'http://v301/up', '/voice/1_3.amr', 'uid,7|nick,云'])
  })

  test('are still downloaded if the callback of the one before throws an error', () => {
    sdk.downloadVoice('1_1', () => {
      throw new Error('1_1')
    })
    sdk.downloadVoice('1_2')
    expect(() => application.report(BridgeReport.CALL_DOWNLOADFILE, '0')).toThrow('1_1')
    expect(application.callsOf(BridgeCall.JS_DOWNLOADFILE)).toHaveLength(2)
  })

  test.each(['../x', '1_1&x=1', '', '1/2'])(
    'with the invalid name %j are neither downloaded nor played',
    name => {
      const answers: unknown[] = []
      sdk.downloadVoice(name, (...answer) => answers.push(answer))
      sdk.delVoice(name)
      sdk.playVoice(name, ended => answers.push([ended]))
      expect(answers).toEqual([[false, name], [name]])
      expect(application.calls).toEqual([])
    },
  )

  test('that are replaced by the next one do not report their end', () => {
    const ended: string[] = []
    sdk.playVoice('1_1', name => ended.push(name))
    sdk.playVoice('1_2', name => ended.push(name))
    sdk.playVoice('../x')
    application.report(BridgeReport.CALL_VOICECOMPLETION)
    expect(ended).toEqual(['1_2'])
  })
})

test.each([
  ['ten minutes in the background the game goes on', 600000, 0],
  ['more than ten minutes in the background the game restarts', 600001, 1],
])('after %s', (_what, time, restarts) => {
  const restart = vi.spyOn(facade.gameScene, 'restart').mockImplementation(() => {})
  let now = 5000000
  engine.now = () => now
  application.report(BridgeReport.CALL_ONPAUSE)
  now += time
  application.report(BridgeReport.CALL_ONRESUME)
  expect(restart).toHaveBeenCalledTimes(restarts)
  expect([application.calls, engine.isAsleep]).toEqual([
    [[BridgeCall.JS_RELEASELOCK], [BridgeCall.JS_STARTLOCK]],
    false,
  ])
})

test('the application object gets each message code as a property with its name', () => {
  expect(application).toMatchObject({ JS_SHOWPAYPAGE: 24, CALL_SDKPAYSUCCESS: 146 })
})

test('the game restarts if the application resumes it without having paused it', () => {
  const restart = vi.spyOn(facade.gameScene, 'restart').mockImplementation(() => {})
  application.report(BridgeReport.CALL_ONRESUME)
  expect(restart).toHaveBeenCalledOnce()
})

test('the game asks the player before it exits', () => {
  application.report(BridgeReport.CALL_SDKEXIT_NOUI)
  expect(application.calls).toEqual([[BridgeCall.JS_SHOWCONFIRM, '是否确定退出游戏？', 'exit']])
  application.report(BridgeReport.CALL_DIALOGOK, 'other')
  expect(application.callsOf(BridgeCall.JS_EXIT)).toHaveLength(0)
  application.report(BridgeReport.CALL_DIALOGOK, 'exit')
  expect(application.callsOf(BridgeCall.JS_EXIT)).toHaveLength(1)
})

test('the game returns to the login after a logout, whatever the platform answers', () => {
  const heard = vi.fn()
  facade.dispatcher.addEventListener(EventNames.start_restart, heard, {})
  sdk.logout()
  expect(application.callsOf(BridgeCall.JS_LOGINOUT)).toHaveLength(1)
  expect(heard).not.toHaveBeenCalled()
  application.report(BridgeReport.CALL_SDKLOGOUT_SUCCESS)
  application.report(BridgeReport.CALL_SDKLOGOUT_FAILED)
  application.report(BridgeReport.CALL_SDKLOGOUT_NOAPI)
  expect(heard).toHaveBeenCalledTimes(3)
})

test('the last server is stored, and a damaged entry is ignored', () => {
  expect(sdk.getLocalServer()).toEqual([])
  sdk.setLocalServer(3, 301)
  expect(sdk.getLocalServer()).toEqual([3, 301])
  application.store[sdk.SAVELOCALSERVER] = '[3,'
  expect(sdk.getLocalServer()).toEqual([])
})

test('files written by the game can be deleted, shipped ones cannot', () => {
  const voice = sdk.getVoiceFullPath('1_1')
  engine.files.written.set(voice, Promise.resolve(new Blob()))
  vi.spyOn(engine.files.device, 'exists').mockImplementation(path => path === 'res/shipped.png')
  expect([voice, voice, 'res/shipped.png'].map(path => sdk.delFile(path))).toEqual([true, true, false])
  expect(engine.files.exists(voice)).toBe(false)
})

test('feedback is sent with the data of the player, if the service has an address', () => {
  const post = vi.spyOn(facade.resourceManager, 'post').mockImplementation(() => {})
  gameData.gameConfig.feedbackUrl = undefined
  sdk.feedback(2, '错误', '走不动')
  expect(post).not.toHaveBeenCalled()
  gameData.gameConfig.feedbackUrl = 'http://feedback'
  sdk.feedback(2, '错误', '走不动')
  const [url, , form] = post.mock.calls[0]!
  expect(url).toBe('http://feedback')
  expect(form).toMatchObject({ game_id: 63, server_id: 301, role_id: 1001, comment_content: '走不动' })
  expect(form).toMatchObject({ game_channel_id: 0, client_servion: '2.1', level: 30, pay_sum: 70 })
})
