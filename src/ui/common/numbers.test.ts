import { beforeEach, describe, expect, test } from 'vitest'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { engine } from '../../engine/engine'
import type { Sprite } from '../../engine/Sprite'
import { AddNumberUtils } from './AddNumberUtils'
import { NumberView } from './NumberView'

beforeEach(async () => {
  makeRoots()
  await loadInterface()
})

const frames = (view: NumberView) => view.children.map(digit => (digit as Sprite).getSpriteFrame()!.name)

test.each([
  [1, '1a2', ['number/number1_1.png', 'number/number1_2.png']],
  [
    0,
    '5:3d',
    ['number/iconTip_5.png', 'number/iconTip_time.png', 'number/iconTip_3.png', 'number/iconTip_day.png'],
  ],
  [103, 'b7', ['scene/bloodNum0_hit.png', 'scene/bloodNum0_7.png']],
  [105, '12', []],
])('digit set %d draws "%s" with the right pictures', (type, text, expected) => {
  const view = new NumberView()
  view.setType(type)
  view.setNumber(text)
  expect(frames(view)).toEqual(expected)
  const widths = view.children.map(({ width }) => width)
  expect(view.getTotalWidth(), 'also where they overlap').toBe(widths.reduce((sum, width) => sum + width, 0))
  view.setNumber('1')
  expect(view.children.length).toBe(type === 105 ? 0 : 1)
})

test.each([
  [0, 0, 1],
  [0.5, -0.5, 0.5],
  [1, -1, 0],
])('a number with the anchor %d grows away from its anchor', (anchor, left, right) => {
  const view = new NumberView()
  view.setType(1)
  view.setAnchorPoint(anchor, 0.5)
  view.setNumber(2468)
  const width = view.getTotalWidth()
  const [first, last] = [view.children[0]!, view.children.at(-1)!]
  expect([first.x - first.width / 2, last.x + last.width / 2]).toEqual([width * left, width * right])
})

describe('a number that counts up', () => {
  function roll(from: number, to: number, frames: number) {
    const shown: number[] = []
    const label = {
      set text(value: string) {
        shown.push(Number(value))
      },
    }
    const number = new AddNumberUtils(label, from)
    number.setValue(to)
    for (let i = 0; i < frames; i++) engine.step()
    return shown
  }

  test('counts up within forty frames, and jumps to a lower value', () => {
    const shown = roll(0, 100, 60)
    expect([shown.slice(0, 3), shown.length, shown.at(-1)]).toEqual([[0, 3, 6], 35, 100])
    expect(roll(0, 1, 3)).toEqual([0, 1])
    expect(roll(200, 150, 3)).toEqual([200, 150])
  })
})
