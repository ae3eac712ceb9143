import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { BridgeCall, BridgeReport } from './bridgeCodes'
import { makeGameConfig } from './GameConfig'
import { type Answer, noPage, type Question } from './HostPage'
import { KeyValueStore } from './KeyValueStore'
import { NativeBridge } from './NativeBridge'

const phone = makeGameConfig(new URLSearchParams(), 'http://here')

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** A bridge with a record of its reports and questions. Every question gets the same answer. */
function makeBridge(answer: Answer = { button: 0, typed: '' }) {
  const asked: Question[] = []
  const bridge = new NativeBridge(phone, {
    ...noPage,
    ask: async question => {
      asked.push(question)
      return answer
    },
  })
  const reports: (number | string)[][] = []
  for (const code of Object.values(BridgeReport)) {
    bridge.addCallback(code, value => reports.push([code, value]))
  }
  return { bridge, reports, asked }
}

test('every call returns at once, and its report comes later', async () => {
  const { bridge, reports } = makeBridge()
  vi.spyOn(console, 'info').mockImplementation(() => {})
  for (const code of Object.values(BridgeCall)) {
    expect(() => bridge.jsCall([code, 'http://here', 'text', '19990101', '08', '30'])).not.toThrow()
  }
  expect(reports).toEqual([])
  await vi.waitFor(() => expect(reports.map(([code]) => code)).toContain(BridgeReport.CALL_VOICECOMPLETION))
  expect(bridge.jsCall([BridgeCall.JS_CHGHOSTTOIP, 'game.example'])).toBe('game.example')
  expect(bridge.jsCall([BridgeCall.JS_GETNETWORKSTATE])).toBe(2)
})

test('a voice message that is replaced by the next one does not report its end', async () => {
  const { bridge, reports } = makeBridge()
  bridge.jsCall([BridgeCall.JS_PLAYVOICE, '1_1'])
  bridge.jsCall([BridgeCall.JS_PLAYVOICE, '1_2'])
  await new Promise(resolve => setTimeout(resolve))
  expect(reports).toEqual([[BridgeReport.CALL_VOICECOMPLETION, '']])
})

test('a resume is reported once, and only after a pause', () => {
  const { bridge, reports } = makeBridge()
  bridge.resume()
  bridge.pause()
  bridge.pause()
  bridge.resume()
  bridge.resume()
  expect(reports.map(([code]) => code)).toEqual([BridgeReport.CALL_ONPAUSE, BridgeReport.CALL_ONRESUME])
})

test('a handler that removes itself during a report does not keep others from getting it', () => {
  const { bridge } = makeBridge()
  const heard: string[] = []
  const once = () => {
    heard.push('once')
    bridge.removeCallback(BridgeReport.CALL_ONPAUSE, once)
  }
  bridge.addCallback(BridgeReport.CALL_ONPAUSE, once)
  bridge.addCallback(BridgeReport.CALL_ONPAUSE, () => heard.push('always'))
  bridge.pause()
  bridge.resume()
  bridge.pause()
  expect(heard).toEqual(['once', 'always', 'always'])
})

test.each([
  [
    'an account name logs the player in',
    { button: 0, typed: '云&月' },
    [BridgeReport.CALL_SDKLOGINSUCCESS, 'account%3D%25E4%25BA%2591%2526%25E6%259C%2588'],
  ],
  [
    'an empty account name cancels the login',
    { button: 0, typed: '  ' },
    [BridgeReport.CALL_SDKLOGCANCEL, ''],
  ],
  ['the second button cancels the login', { button: 1, typed: 'x' }, [BridgeReport.CALL_SDKLOGCANCEL, '']],
])('on the login page of the platform %s', async (_what, answer, report) => {
  const { bridge, reports } = makeBridge(answer)
  bridge.jsCall([BridgeCall.JS_SHOWSDKLOGINPAGE])
  await vi.waitFor(() => expect(reports).toEqual([report]))
})

test.each([
  ['for the account', [BridgeCall.JS_SHOWSDKLOGINPAGE]],
  ['whether to exit', [BridgeCall.JS_SHOWCONFIRM, '是否确定退出游戏？', 'exit']],
])('the question %s is shown once, even if the game repeats it before the answer', async (_what, call) => {
  const { bridge, reports, asked } = makeBridge()
  for (let i = 0; i < 3; i++) bridge.jsCall(call)
  await vi.waitFor(() => expect(reports).toHaveLength(1))
  expect(asked).toHaveLength(1)
  bridge.jsCall(call)
  expect(asked).toHaveLength(2)
})

test('when the player confirms a question, the report contains the tag of the question', async () => {
  const { bridge, reports, asked } = makeBridge()
  bridge.jsCall([BridgeCall.JS_SHOWCONFIRM, '是否确定退出游戏？', 'exit'])
  await vi.waitFor(() => expect(reports).toEqual([[BridgeReport.CALL_DIALOGOK, 'exit']]))
  expect(asked[0]?.text).toBe('是否确定退出游戏？')
})

test('a refused or lost wake lock is requested at each touch until the game releases it', async () => {
  const window = new EventTarget()
  vi.stubGlobal('addEventListener', window.addEventListener.bind(window))
  vi.stubGlobal('removeEventListener', window.removeEventListener.bind(window))
  let isTouched = false
  let isOn = false
  let release = () => {}
  const request = vi.fn(async () => {
    if (!isTouched) throw new DOMException('no', 'NotAllowedError')
    const lock = new EventTarget()
    isOn = true
    release = () => {
      isOn = false
      lock.dispatchEvent(new Event('release'))
    }
    return Object.assign(lock, { release })
  })
  vi.stubGlobal('navigator', { wakeLock: { request } })
  const { bridge } = makeBridge()
  const touch = async () => {
    window.dispatchEvent(new Event('pointerup'))
    await new Promise(resolve => setTimeout(resolve))
  }
  for (let times = 0; times < 2; times++) {
    isTouched = false
    request.mockClear()
    bridge.jsCall([BridgeCall.JS_STARTLOCK])
    await touch()
    isTouched = true
    await touch()
    await touch()
    expect([isOn, request.mock.calls.length]).toEqual([true, 3])
    // Phones end the wake lock when the battery is low.
    release()
    await touch()
    await touch()
    expect([isOn, request.mock.calls.length]).toEqual([true, 4])
    bridge.jsCall([BridgeCall.JS_RELEASELOCK])
    await touch()
    expect([isOn, request.mock.calls.length]).toEqual([false, 4])
  }
})

test('a notification that is cleared and set again is shown once, at its time', () => {
  vi.useFakeTimers({ now: new Date('2027-03-04T08:00') })
  const shown: string[] = []
  class Notice {
    static permission = 'granted'

    constructor(title: string) {
      shown.push(title)
    }
  }
  vi.stubGlobal('Notification', Notice)
  const { bridge } = makeBridge()
  for (let times = 0; times < 2; times++) {
    bridge.jsCall([BridgeCall.JS_CLEANNOTIFY])
    bridge.jsCall([BridgeCall.JS_SETNOTIFY, '比武', '开始了', '20270304', '08', '30'])
  }
  vi.advanceTimersByTime(29 * 60_000)
  expect(shown).toEqual([])
  vi.advanceTimersByTime(60_000)
  expect(shown).toEqual(['比武'])
  vi.useRealTimers()
})

test.each([
  [
    'voice',
    [BridgeCall.JS_DOWNLOADFILE, 'http://here/down', '/voice/1.amr'],
    [BridgeReport.CALL_DOWNLOADFILE, '1'],
  ],
  ['payment', [BridgeCall.JS_SHOWPAYPAGE], [BridgeReport.CALL_SDKPAYFAILED, '']],
])('a request to the %s service that gets no response fails after a while', async (_what, call, report) => {
  const patience = new AbortController()
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(patience.signal)
  const waitForEver = vi.fn(
    (_url: string, options?: RequestInit) =>
      new Promise((_answer, giveUp) => options?.signal?.addEventListener('abort', giveUp)),
  )
  vi.stubGlobal('fetch', waitForEver)
  const { bridge, reports } = makeBridge()
  bridge.jsCall(call)
  await vi.waitFor(() => expect(waitForEver).toHaveBeenCalled())
  patience.abort()
  await vi.waitFor(() => expect(reports).toEqual([report]))
})

describe('the key-value store', () => {
  test.each([
    ['full', { setItem: refuse, getItem: () => null }],
    ['forbidden', { setItem: refuse, getItem: refuse }],
  ])('keeps values until the page closes if the storage is %s', (_state, storage) => {
    const getStorage = () => storage as unknown as Storage
    const store = new KeyValueStore(getStorage, getStorage)
    store.write('name', '青云')
    expect(store.read('name')).toBe('青云')
    expect(store.read('other')).toBe('')
  })

  test('keeps an account for each tab, and shares all other values between tabs', () => {
    const [device, one, other, fresh] = [makeStorage(), makeStorage(), makeStorage(), makeStorage()]
    const load = (tab: Storage) =>
      new KeyValueStore(
        () => device,
        () => tab,
      )
    const read = (key: string) => [one, other, fresh].map(tab => load(tab).read(key))
    for (const [tab, name, isOn] of [
      [one, '青云', 'true'],
      [other, '小霞', 'false'],
    ] as const) {
      load(tab).write('SAVELOGINNAME', name)
      load(tab).write('isPlayMusic', isOn)
    }
    expect(read('SAVELOGINNAME')).toEqual(['青云', '小霞', '小霞'])
    expect(read('isPlayMusic')).toEqual(['false', 'false', 'false'])
    device.setItem = refuse
    load(one).write('SAVELOGINNAME', '阿牛')
    expect(read('SAVELOGINNAME'), 'also with a full storage').toEqual(['阿牛', '小霞', '小霞'])
  })

  function makeStorage() {
    const texts = new Map<string, string>()
    const storage = {
      setItem: (key: string, text: string) => texts.set(key, text),
      getItem: (key: string) => texts.get(key) ?? null,
    }
    return storage as unknown as Storage
  }

  function refuse(): never {
    throw new DOMException('no', 'QuotaExceededError')
  }
})

describe('voice messages', () => {
  class Recorder {
    static isTypeSupported = () => false
    state = 'inactive'
    mimeType = 'audio/webm'
    ondataavailable?: (event: { data: Blob }) => void
    onstop?: () => void

    start() {
      this.state = 'recording'
    }

    stop() {
      this.state = 'inactive'
      queueMicrotask(() => {
        this.ondataavailable?.({ data: new Blob(['你好']) })
        this.onstop?.()
      })
    }
  }

  const closeTrack = vi.fn()

  function giveMicrophone(getUserMedia: () => Promise<unknown>) {
    vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
    vi.stubGlobal('MediaRecorder', Recorder)
  }

  const granted = async () => ({ getTracks: () => [{ stop: closeTrack }] })
  const settle = () => new Promise(resolve => setTimeout(resolve))

  test('are uploaded as recorded, and the microphone is released', async () => {
    closeTrack.mockClear()
    giveMicrophone(granted)
    const sent: { url: string; text: string }[] = []
    vi.stubGlobal('fetch', async (url: string, { body }: { body: Blob }) => {
      sent.push({ url, text: await body.text() })
      return new Response('kept')
    })
    const { bridge, reports } = makeBridge()
    expect(bridge.jsCall([BridgeCall.JS_STARTVOICE, '/voice/7_100.amr'])).toBe('true')
    await settle()
    expect(bridge.jsCall([BridgeCall.JS_STOPVOICE])).toBe('true')
    bridge.jsCall([BridgeCall.JS_UPLOADFILE, 'http://here/up', '/voice/7_100.amr', 'a,1'])
    await vi.waitFor(() => expect(reports).toEqual([[BridgeReport.CALL_UPLOADFILE, '0,kept']]))
    expect(sent).toEqual([{ url: 'http://here/up?3gp_name=7_100&extra=a%2C1', text: '你好' }])
    expect(closeTrack).toHaveBeenCalledOnce()
  })

  test('cannot be recorded if the player refuses the microphone', async () => {
    giveMicrophone(() => Promise.reject(new DOMException('no', 'NotAllowedError')))
    const { bridge } = makeBridge()
    bridge.jsCall([BridgeCall.JS_STARTVOICE, '/voice/1.amr'])
    await settle()
    expect(bridge.jsCall([BridgeCall.JS_STOPVOICE])).toBe('false')
  })

  test('do not keep a microphone that is granted after the recording was stopped', async () => {
    closeTrack.mockClear()
    let grant = () => {}
    giveMicrophone(() => new Promise(resolve => (grant = () => resolve(granted()))))
    const { bridge } = makeBridge()
    bridge.jsCall([BridgeCall.JS_STARTVOICE, '/voice/1.amr'])
    expect(bridge.jsCall([BridgeCall.JS_STOPVOICE])).toBe('false')
    grant()
    await settle()
    expect(closeTrack).toHaveBeenCalledOnce()
  })

  test('report a failed upload or download', async () => {
    vi.stubGlobal('fetch', async () => new Response('', { status: 500 }))
    const { bridge, reports } = makeBridge()
    bridge.jsCall([BridgeCall.JS_UPLOADFILE, 'http://here/up', '/voice/none.amr', ''])
    bridge.jsCall([BridgeCall.JS_DOWNLOADFILE, 'http://here/down', '/voice/none.amr'])
    await vi.waitFor(() => expect(reports).toHaveLength(2))
    expect(reports).toContainEqual([BridgeReport.CALL_UPLOADFILE, '1'])
    expect(reports).toContainEqual([BridgeReport.CALL_DOWNLOADFILE, '1'])
  })
})
