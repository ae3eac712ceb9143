import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { measureUsedHeap } from '../../../tests/support/measureUsedHeap'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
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

/** All texts of the visible dialog. */
const getTexts = () =>
  readScreen(facade.layerManager.panelLayer)
    .map(({ text }) => text)
    .filter(text => text !== '')

/** Finds a widget of the topmost dialog. */
const findWidget = (name: string) => facade.layerManager.panelLayer.children.at(-1)!.getChildByName(name)!
const press = (name: string) => new Finger().press(findWidget(name))

function wait(seconds: number) {
  now += seconds * 1000
  runFrames(1)
}

describe('a question', () => {
  test.each([
    [1, ['确定']],
    [2, ['确定', '取消']],
    [3, ['是', '否']],
    [4, ['组队挑战', '单人挑战', 'X']],
    [5, ['特惠商店', '前往历练', 'X']],
    [6, ['前往', '放弃']],
  ])('of kind %i has the buttons %j', (kind, expected) => {
    ask(kind)
    const shown = getTexts().filter(text => !['提示', '出售吗？'].includes(text))
    expect(findWidget('closeBtn').visible ? [...shown, 'X'] : shown).toEqual(expected)
  })

  test('closes after one answer, and the previous question appears', () => {
    ask(2, { text: '第一' })
    ask(2, { text: '第二' })
    expect(getTexts()).not.toContain('第一')
    press('btn2__1')
    expect([yes.mock.calls.length, no.mock.calls.length]).toEqual([0, 1])
    expect(getTexts()).toContain('第一')
    press('btn1__1')
    expect([yes.mock.calls.length, getTexts()]).toEqual([1, []])
  })

  test('can be closed without an answer if it has a close button', () => {
    ask(4, { title: '挑战' })
    expect(getTexts()).toContain('挑战')
    press('closeBtn')
    expect([yes.mock.calls, no.mock.calls, getTexts()]).toEqual([[], [], []])
  })

  test('also closes if its callback throws', () => {
    const print = vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
    yes.mockImplementationOnce(() => {
      throw new Error('clumsy')
    })
    ask(2, { count: 1 })
    wait(1)
    expect([yes.mock.calls.length, print.mock.calls.length, getTexts()]).toEqual([1, 1, []])
  })

  test('closes unanswered when the map changes', () => {
    gameData.isYaoqing = true
    ask(2)
    facade.dispatcher.tell(EventNames.common_closeOtherPanel)
    expect([yes.mock.calls, no.mock.calls, getTexts(), gameData.isYaoqing]).toEqual([[], [], [], false])
  })
})

describe('the countdown of a question', () => {
  test('presses the first button when it ends', () => {
    ask(6, { count: 3 })
    const seen = [3, 2, 1].map(left => {
      const isThere = getTexts().includes(`前往 ${left}`)
      wait(1)
      return isThere
    })
    expect([seen, yes.mock.calls.length, getTexts()]).toEqual([[true, true, true], 1, []])
  })

  test('can press the second button, and stops after an answer', () => {
    ask(2, { count: -10 })
    expect(getTexts()).toContain('取消 10')
    press('btn1__1')
    wait(11)
    expect([yes.mock.calls.length, no.mock.calls.length]).toEqual([1, 0])
  })
})

describe('the check box "not again today"', () => {
  test('answers yes at once until midnight of the server', () => {
    ask(2, { key: KEY })
    new Finger().press(findWidget('checkBox'))
    press('btn1__1')
    expect(yes).toHaveBeenCalledTimes(1)
    seconds += 20 * 3600
    ask(2, { key: KEY })
    expect([yes.mock.calls.length, getTexts()], 'the answer is yes at once').toEqual([2, []])
    seconds += 4 * 3600
    ask(2, { key: KEY })
    expect(getTexts()).toContain('今日不再提示')
    expect((findWidget('checkBox') as QVCheckBox).getSelected()).toBe(false)
  })

  test('is ignored when the player says no, and missing without a storage key', () => {
    ask(2, { key: KEY })
    new Finger().press(findWidget('checkBox'))
    press('btn2__1')
    expect(facade.noAlertUtils.getIsShow(KEY)).toBe(true)
    ask(2)
    expect(getTexts()).not.toContain('今日不再提示')
  })

  test('agrees once to a double tap, and again after a pause', () => {
    vi.spyOn(facade.noAlertUtils, 'getIsShow').mockReturnValue(false)
    for (let i = 0; i < 3; i++) {
      ask(2, { key: KEY })
      now += 200
    }
    expect(yes).toHaveBeenCalledTimes(2)
  })

  test('is not used for other accounts or other days', () => {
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

  test('ignores an invalid value in the storage', () => {
    vi.mocked(facade.sdk.readKV).mockReturnValue('nonsense')
    expect(facade.noAlertUtils.getIsShow(KEY)).toBe(true)
  })
})

test('two hundred answered questions leak no objects', () => {
  const askOften = () => {
    for (let i = 0; i < 200; i++) {
      ask((i % 6) + 1, { key: i % 2 ? KEY : '', count: 5 })
      runFrames(1)
      press('btn1__1')
    }
    runFrames(2)
  }
  askOften()
  const before = countLiveObjects()
  const heap = measureUsedHeap()
  askOften()
  expect(yes).toHaveBeenCalledTimes(400)
  expect(countLiveObjects()).toEqual(before)
  expect(measureUsedHeap() - heap, 'a kept alert would cost five megabytes').toBeLessThan(1)
})
