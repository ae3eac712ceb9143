import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { RankAwardTemplateInfo, RankAwardType } from '../../data/templates/RankAwardTemplateList'
import { engine } from '../../engine/engine'
import type { Node } from '../../engine/Node'
import type { RankInfo } from '../../features/rank/RankInfo'
import { filled } from '../../net/wire'
import type { QVPanel } from '../widgets/QVPanel'
import { AwardPanel, type AwardState } from './AwardPanel'
import { AwardZhanChangPanel } from './AwardZhanChangPanel'
import { ComboBoxList } from './ComboBoxList'
import { NumberPanel } from './NumberPanel'

const answer = vi.fn()

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  fillAllTables()
  answer.mockClear()
})

const panelLayer = () => facade.layerManager.panelLayer
const texts = () =>
  readScreen(panelLayer())
    .map(({ text }) => text)
    .filter(text => text !== '')
const show = (panel: QVPanel) => {
  facade.layerManager.showPanel(panel)
  return panel
}
const press = (panel: Node, name: string) => new Finger().press(panel.getChildByName(name)!)
const isOpen = () => panelLayer().children.length > 0

describe('the keypad', () => {
  const [BUY, USE] = [1, 2]
  const open = (type: number, count: number, max: number, price = 50) => {
    const [template] = gameData.allTemplates.itemTemplateList.otherList.values()
    return show(new NumberPanel(type, template!, price, 1, count, max, answer, answer))
  }
  const type = (panel: Node, keys: string) => {
    for (const key of keys) press(panel, key === '<' ? 'backBtn' : `numBtn${key}`)
    return texts()
  }

  test('passes on the typed number and closes, with the sound of a click for each key', () => {
    const playSound = vi.spyOn(facade.soundManager, 'playSound')
    const panel = open(BUY, 1, 0)
    expect(texts()).toEqual(expect.arrayContaining(['购 买', '限购数量：', '无限', '支付', '50']))
    expect(type(panel, '12')).toEqual(expect.arrayContaining(['12', '600']))
    press(panel, 'buyBtn')
    expect([answer.mock.calls, isOpen()]).toEqual([[[12]], false])
    expect(playSound).toHaveBeenCalledTimes(3)
  })

  test.each([
    ['5', 1, 10, '5'],
    ['57', 1, 10, '10'],
    ['<', 10, 10, '1'],
    ['<7', 10, 20, '17'],
    ['<<<', 10, 10, '0'],
    ['05', 3, 10, '5'],
    ['', 30, 20, '20'],
  ])('typing %j over the initial number %d of at most %d gives %s', (keys, count, max, expected) => {
    const panel = open(USE, count, max)
    type(panel, keys)
    expect((panel.getChildByName('countLabel') as Node & { text: string }).text).toBe(expected)
    press(panel, 'buyBtn')
    expect(answer.mock.calls).toEqual(expected === '0' ? [] : [[Number(expected)]])
  })

  test('does not abbreviate the total price', () => {
    expect(type(open(BUY, 1, 0, 1234), '99')).toContain('122166')
  })

  test('allows at most 999, and buys nothing when it is closed', () => {
    const panel = open(BUY, 1, 0)
    expect(type(panel, '1000')).toContain('999')
    press(panel, 'closeBtn')
    expect([answer.mock.calls, isOpen()]).toEqual([[], false])
  })
})

describe('a panel with rewards', () => {
  const entries = () => {
    const [one, other] = gameData.allTemplates.itemTemplateList.otherList.values()
    return {
      rows: [[one!.templateId, 3], { templateId: other!.templateId, count: 20000 }] as const,
      one,
      other,
    }
  }

  test.each<[AwardState, string, boolean]>([
    [true, '领取', true],
    [2, '前往', true],
    [false, '不可领取', false],
  ])('in the state %s has the button "%s"', (state, caption, canPress) => {
    const { rows, one, other } = entries()
    const panel = show(new AwardPanel('通关奖励', rows, null, state, answer, answer))
    engine.step()
    const names = [one!.name, 'x 3', other!.name, 'x 2万']
    expect(texts()).toEqual(expect.arrayContaining(['通关奖励', caption, ...names]))
    press(panel, 'getBtn')
    expect([answer.mock.calls.length, isOpen()]).toEqual(canPress ? [1, false] : [0, true])
  })

  test('closes even if its callback throws, and so does the keypad', () => {
    const [template] = gameData.allTemplates.itemTemplateList.otherList.values()
    const fail = () => {
      throw new Error('clumsy')
    }
    const keypad = show(new NumberPanel(1, template!, 50, 1, 1, 0, fail, fail))
    expect(() => press(keypad, 'buyBtn')).toThrow('clumsy')
    expect(isOpen()).toBe(false)
    const awards = show(new AwardPanel('通关奖励', [], null, true, fail, fail))
    expect(() => press(awards, 'getBtn')).toThrow('clumsy')
    expect(isOpen()).toBe(false)
  })

  test('with a text instead of a button closes with a touch outside of it', () => {
    show(new AwardPanel('通关奖励', entries().rows, '奖励发放到个人邮箱', true))
    expect(texts()).toContain('奖励发放到个人邮箱')
    expect(texts()).not.toContain('领取')
    new Finger().tap(gameData.winWidth / 2, 300)
    expect(isOpen()).toBe(true)
    new Finger().tap(5, 5)
    expect(isOpen()).toBe(false)
  })
})

describe('the panel with the rewards of a ranking', () => {
  const DOUSHEN = 10
  const row = (minLevel: number, maxLevel: number, awards: number, values = {}) => {
    const ids = [...gameData.allTemplates.itemTemplateList.otherList.keys()]
    const awardList = ids.slice(0, awards).map((id, i) => [id, i + 1])
    return filled(RankAwardTemplateInfo, { type: DOUSHEN, minLevel, maxLevel, awardList, ...values })
  }
  const owner = { hideAwardZhanChangPanel: vi.fn() }

  test('lists the ranks with up to five rewards for each', () => {
    const [title] = gameData.allTemplates.titleTemplateList.titles.keys()
    const rows = [row(2, 2, 2), row(7, 7, 6), row(8, 20, 4, { tittleId: title })]
    show(new AwardZhanChangPanel(owner, 12, '奖励', rows))
    engine.step()
    const counts = texts().filter(text => /^\d$/.test(text))
    expect(texts()).toEqual(expect.arrayContaining(['第7名', '第8-20名', '活动结束后邮件发放奖励']))
    expect(counts).toEqual(['1', '2', '1', '2', '3', '4', '5', '1', '2', '3', '4'])
  })

  test('enables its button when the server allows to claim the rewards', () => {
    const ranks = Object.assign(new EventDispatcher(), { doushenAwardState: 0 })
    gameData.rankInfo = ranks as unknown as RankInfo
    const panel = show(new AwardZhanChangPanel(owner, DOUSHEN, '奖励', [], answer, answer))
    press(panel, 'okBtn')
    expect(answer).not.toHaveBeenCalled()
    ranks.doushenAwardState = 1
    ranks.tell(EventNames.common_rankDoushenInfoUpdate)
    press(panel, 'okBtn')
    expect([answer.mock.calls.length, isOpen()]).toEqual([1, true])
    press(panel, 'closeBtn')
    expect(owner.hideAwardZhanChangPanel).toHaveBeenCalledOnce()
    panel.dispose()
    expect(ranks.getListenerCount()).toBe(0)
  })
})

test('a drop-down list sends the number of the choice, or 0 for a touch outside of it', () => {
  const heard = recordEvents(facade.dispatcher, 'global_comboBox', 'common_popData')
  const list = new ComboBoxList(['甲', '乙', '丙'], 180, { x: 0, y: 0 })
  const at = (text: string) => readScreen(panelLayer()).find(seen => seen.text === text)!
  expect(at('甲').y).toBeLessThan(at('丙').y)
  for (const text of ['丙', '甲']) new Finger().tap(at(text).x, at(text).y)
  new Finger().tap(5, 5)
  expect(heard).toEqual([3, 1, 0].map(choice => ['global_comboBox', choice]))
  list.dispose()
  expect(isOpen()).toBe(false)
})

test('two hundred closed panels leak no objects', () => {
  const { otherList } = gameData.allTemplates.itemTemplateList
  const [template] = otherList.values()
  const rows = gameData.allTemplates.rankAwardTemplateList.getTypeList(RankAwardType.duel)!.slice(0, 3)
  const owner = { hideAwardZhanChangPanel() {} }
  const makers: (() => QVPanel)[] = [
    () => new NumberPanel(1, template!, 1, 1, 1, 5, answer, answer, 5),
    () => new AwardPanel('奖励', [[template!.templateId, 1]], null, true),
    () => new AwardZhanChangPanel(owner, 12, '奖励', rows),
    () => new ComboBoxList(['甲'], 100, { x: 0, y: 0 }),
  ]
  const open = (i: number) => {
    const panel = show(makers[i % makers.length]!())
    engine.step()
    panel.dispose()
    engine.step()
  }
  for (let i = 0; i < makers.length; i++) open(i)
  const before = countLiveObjects()
  for (let i = 0; i < 200; i++) open(i)
  expect(countLiveObjects()).toEqual(before)
})
