import { beforeEach, describe, expect, test } from 'vitest'
import { bar, button, label, panel } from '../../../sandbox/content/layouts/kit/notation'
import { textButton } from '../../../sandbox/content/layouts/kit/parts'
import { styles } from '../../../sandbox/content/layouts/kit/styles'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { FakeServer } from '../../../tests/support/FakeServer'
import { Finger } from '../../../tests/support/Finger'
import { fillAllTables } from '../../../tests/support/fillAllTables'
import { loadInterface } from '../../../tests/support/loadInterface'
import { runFrames } from '../../../tests/support/runFrames'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { AwardBoxes } from './AwardBoxes'
import { type ClaimState, showClaim } from './showClaim'

const SLOTS = [1, 2, 3, 4]

let view: QVNode

beforeEach(async () => {
  FakeServer.connect()
  await loadInterface()
  fillAllTables()
  const layout = panel(
    600,
    300,
    bar('bar', 'bar/ui_jadeBar', 200, 20, 100),
    SLOTS.map(i => [
      button(`box${i}`, 'icon/ui_boxIcon', i * 100, 200),
      label(`need${i}`, i * 100, 100, styles.text),
    ]),
    textButton('getBtn', 500, 50),
    button('stamp', 'flag/ui_acceptedFlag', 500, 50),
  )
  view = facade.uiCreator.create(layout, new QVNode())
  facade.layerManager.topLayer.addChild(view)
})

describe('reward boxes along a bar', () => {
  const NEEDS = [10, 20, 30, 40, 50, 60]
  const [TAKEN, READY] = ['已领取', '可领取']

  const make = (taken: readonly number[]) =>
    NEEDS.map((need, id) => ({ id, need, awards: [[1, need]] as const, isClaimed: taken.includes(need) }))
  const boxes = (claim = (_id: number) => {}) =>
    new AwardBoxes(view, {
      requestId: 'stars',
      caption: 'need#',
      bar: 'bar',
      title: ({ need }) => `${need}星`,
      claim: ({ id }) => claim(id),
    })
  const read = () => SLOTS.map(i => view.find(`need${i}`, QVLabel).text)

  test.each([
    ['no progress', 0, [], ['10', '20', '30', '40'], 0],
    ['half of the way to the first box in view', 15, [10], ['20', '30', '40', '50'], 12.5],
    ['half of the way to the second box in view', 25, [10], [READY, '30', '40', '50'], 37.5],
    ['exactly enough for the third box', 30, [], [READY, READY, READY, '40'], 75],
    ['enough for three boxes', 35, [], [READY, READY, READY, '40'], 87.5],
    ['only the second box claimed', 35, [20], [READY, TAKEN, READY, '40'], 87.5],
    ['all boxes claimed', 65, NEEDS, [TAKEN, TAKEN, TAKEN, TAKEN], 100],
  ])('have the right captions and fill the bar correctly: %s', (_name, total, taken, expected, percent) => {
    boxes().show(make(taken), total)
    const full = view.find('bar', QVProgressBar)
    const { scaleX } = full
    full.setPercent(100)
    expect([read(), (scaleX / full.scaleX) * 100]).toEqual([expected, expect.closeTo(percent)])
  })

  test('list their content when they are clicked, and can be claimed only once', () => {
    const claims: number[] = []
    const opened: unknown[][] = []
    const note = ({ data }: { data: unknown[] }) => opened.push(data)
    facade.dispatcher.addEventListener(EventNames.panel_open_awardPanel, note as never, opened)
    boxes(id => claims.push(id)).show(make([10]), 25)
    for (const i of [1, 2]) new Finger().press(view.find(`box${i}`))
    expect(opened.map(([title, awards, , canClaim]) => [title, awards, canClaim])).toEqual([
      ['20星', [[1, 20]], true],
      ['30星', [[1, 30]], false],
    ])
    const claim = opened[0]![4] as () => void
    claim()
    claim()
    expect(claims).toEqual([1])
    view.dispose()
    claim()
    expect(claims).toEqual([1])
  })

  test('have a halo only while they can be claimed', () => {
    const before = countLiveObjects()
    const strip = boxes()
    strip.show(make([]), 45)
    strip.show(make([]), 45)
    expect(countLiveObjects().ticks).toBe(before.ticks + 4)
    strip.show(make(NEEDS), 45)
    runFrames(1)
    expect(countLiveObjects().ticks).toBe(before.ticks)
  })
})

test.each<[ClaimState, boolean, boolean, string]>([
  ['unearned', true, false, '前往'],
  ['ready', true, false, '领 取'],
  ['claimed', false, true, '已领取'],
])('the right button or mark is shown for a reward that is %s', (state, hasButton, hasStamp, caption) => {
  showClaim(view, state, { button: 'getBtn', stamp: 'stamp', unearned: '前往' })
  const [found, stamp] = [view.find('getBtn'), view.find('stamp')]
  const shown = view.find('getBtn/label', QVLabel).text
  expect([found.visible, stamp.visible, shown]).toEqual([hasButton, hasStamp, caption])
})
