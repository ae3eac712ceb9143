import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countAlive } from '../../../tests/support/countAlive'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { steps } from '../../../tests/support/steps'
import { usedHeap } from '../../../tests/support/usedHeap'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import type { QVCheckBox } from '../widgets/QVCheckBox'

const DAY = 86400
const KEY = 'alert_itemSell'
const yes = vi.fn()
const no = vi.fn()

let now = 0
let seconds = 0

beforeEach(async () => {
  now = 0
  engine.now = () => now
  makeRoots()
  await loadInterface()
  vi.clearAllMocks()
  seconds = 100 * DAY + 3600
  vi.spyOn(gameData.serverTime, 'getSystemTimeSec').mockImplementation(() => seconds)
  const store = new Map<string, string>()
  vi.spyOn(facade.sdk, 'readKV').mockImplementation(key => store.get(key))
  vi.spyOn(facade.sdk, 'writeKV').mockImplementation((key, value) => void store.set(key, value))
})

function ask(kind: number, { key = '', count = 0, text = '出售吗？', title = '' } = {}) {
  gameData.getAlert().show(kind, text, key, count, {}, yes, no, title)
}

/** What the player reads, from the question on. */
const texts = () =>
  readScreen(facade.layerManager.panelLayer)
    .map(({ text }) => text)
    .filter(text => text !== '')

/** Of the alert on top. */
const widget = (name: string) => facade.layerManager.panelLayer.children.at(-1)!.getChildByName(name)!
const press = (name: string) => new Finger().press(widget(name))

function wait(seconds: number) {
  now += seconds * 1000
  steps(1)
}

describe('a question', () => {
  test.each([
    [1, ['确定']],
    [2, ['确定', '取消']],
    [3, ['是', '否']],
    [4, ['组队挑战', '单人挑战', 'X']],
    [5, ['特惠商店', '前往历练', 'X']],
    [6, ['前往', '放弃']],
  ])('of kind %i offers %j', (kind, expected) => {
    ask(kind)
    const shown = texts().filter(text => !['提示', '出售吗？'].includes(text))
    expect(widget('closeBtn').visible ? [...shown, 'X'] : shown).toEqual(expected)
  })

  test('is answered once, and the next one below it comes up', () => {
    ask(2, { text: '第一' })
    ask(2, { text: '第二' })
    expect(texts()).not.toContain('第一')
    press('btn2__1')
    expect([yes.mock.calls.length, no.mock.calls.length]).toEqual([0, 1])
    expect(texts()).toContain('第一')
    press('btn1__1')
    expect([yes.mock.calls.length, texts()]).toEqual([1, []])
  })

  test('can be left without an answer where it has a close button', () => {
    ask(4, { title: '挑战' })
    expect(texts()).toContain('挑战')
    press('closeBtn')
    expect([yes.mock.calls, no.mock.calls, texts()]).toEqual([[], [], []])
  })

  test('is over also when its answer fails', () => {
    const print = vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
    yes.mockImplementationOnce(() => {
      throw new Error('clumsy')
    })
    ask(2, { count: 1 })
    wait(1)
    expect([yes.mock.calls.length, print.mock.calls.length, texts()]).toEqual([1, 1, []])
  })

  test('goes with the map, unanswered', () => {
    gameData.isYaoqing = true
    ask(2)
    facade.dispatcher.tell(EventNames.common_closeOtherPanel)
    expect([yes.mock.calls, no.mock.calls, texts(), gameData.isYaoqing]).toEqual([[], [], [], false])
  })
})

describe('the count-down', () => {
  test('presses its button in the end', () => {
    ask(6, { count: 3 })
    const seen = [3, 2, 1].map(left => {
      const isThere = texts().includes(`前往 ${left}`)
      wait(1)
      return isThere
    })
    expect([seen, yes.mock.calls.length, texts()]).toEqual([[true, true, true], 1, []])
  })

  test('may count for the second button, and ends with an answer', () => {
    ask(2, { count: -10 })
    expect(texts()).toContain('取消 10')
    press('btn1__1')
    wait(11)
    expect([yes.mock.calls.length, no.mock.calls.length]).toEqual([1, 0])
  })
})

describe('"not again today"', () => {
  test('holds until midnight of the server', () => {
    ask(2, { key: KEY })
    new Finger().press(widget('checkBox'))
    press('btn1__1')
    expect(yes).toHaveBeenCalledTimes(1)
    seconds += 20 * 3600
    ask(2, { key: KEY })
    expect([yes.mock.calls.length, texts()], 'the answer is yes at once').toEqual([2, []])
    seconds += 4 * 3600
    ask(2, { key: KEY })
    expect(texts()).toContain('今日不再提示')
    expect((widget('checkBox') as QVCheckBox).getSelected()).toBe(false)
  })

  test('is not remembered with a no, nor offered without a key', () => {
    ask(2, { key: KEY })
    new Finger().press(widget('checkBox'))
    press('btn2__1')
    expect(facade.noAlertUtils.getIsShow(KEY)).toBe(true)
    ask(2)
    expect(texts()).not.toContain('今日不再提示')
  })

  test('holds for nobody else on this phone, and on no earlier day', () => {
    const isAsked = (userName: string) => {
      gameData.accountInfo.userName = userName
      return facade.noAlertUtils.getIsShow(KEY)
    }
    gameData.accountInfo.userName = '青云'
    facade.noAlertUtils.setNotShow(KEY)
    expect([isAsked('小霞'), isAsked('青云')]).toEqual([true, false])
    seconds -= DAY
    expect(isAsked('青云')).toBe(true)
  })

  test('survives whatever the store holds', () => {
    vi.mocked(facade.sdk.readKV).mockReturnValue('nonsense')
    expect(facade.noAlertUtils.getIsShow(KEY)).toBe(true)
  })
})

test('two hundred questions leave nothing behind', () => {
  const askOften = () => {
    for (let i = 0; i < 200; i++) {
      ask((i % 6) + 1, { key: i % 2 ? KEY : '', count: 5 })
      steps(1)
      press('btn1__1')
    }
    steps(2)
  }
  askOften()
  const before = countAlive()
  const heap = usedHeap()
  askOften()
  expect(yes).toHaveBeenCalledTimes(400)
  expect(countAlive()).toEqual(before)
  expect(usedHeap() - heap, 'a kept alert would cost five megabytes').toBeLessThan(1)
})
