import { describe, expect, test } from 'vitest'
import { glyphs } from './GlyphAtlas'
import { Label } from './Label'
import { Typeface } from './Typeface'
import { breakLines } from './textLayout'

describe('a label', () => {
  test('updates its size immediately when its text or font size changes', () => {
    const label = new Label('中文', 20)
    expect(label.width).toBe(40)
    label.text = '中文字'
    expect(label.width).toBe(60)
    label.fontSize = 10
    expect(label.width).toBe(30)
    const oneLine = label.height
    label.text = '中文\n字'
    expect(label.getContentSize()).toEqual({ width: 20, height: 2 * oneLine })
    label.text = 'iiii'
    const narrow = label.width
    label.text = 'WWWW'
    expect(label.width).toBeGreaterThan(narrow * 2)
  })

  test('stays at its anchor point when its size changes', () => {
    const label = new Label('一', 20)
    label.setAnchorPoint(1, 0)
    label.setPosition(100, 0)
    label.text = '一二三'
    expect(label.toScene({ x: 60, y: 0 })).toEqual({ x: 100, y: 0 })
  })

  test('breaks its text at a fixed width, and can also have a fixed height', () => {
    const label = new Label('一二三四五', 20)
    label.setDimensions(45, 0)
    expect(label.width).toBe(45)
    expect(label.height).toBeCloseTo(3 * new Label('一', 20).height)
    label.setDimensions(45, 200)
    expect(label.height).toBe(200)
  })

  test('shrinks a long text to fit into a box of one line, and enlarges a shorter one again', () => {
    const label = new Label('一二三四五六七八', 20)
    label.setDimensions(80, 26)
    expect([label.getContentSize(), label.view.size, label.fontSize]).toEqual([
      { width: 80, height: 26 },
      10,
      20,
    ])
    expect(label.view.lines.map(line => line.width)).toEqual([80])
    label.text = '一二三'
    expect([label.view.size, label.view.lines.length]).toEqual([20, 1])
  })

  test('shows "null" if its text is missing', () => {
    const label = new Label()
    label.text = undefined as unknown as string
    expect(label.text).toBe('null')
  })
})

test.each([
  ['一二三四五六', 60, '一二三|四五六'],
  ['一二三，四五', 60, '一二|三，四|五'],
  ['a whole word', 100, 'a whole|word'],
  ['一\n\n二', 0, '一||二'],
  ['一\r\n二', 0, '一|二'],
])('%j in a width of %d is broken into the lines %s', (text, width, expected) => {
  const lines = breakLines(text, Typeface.of(''), 20, width)
  expect(lines.map(line => line.letters.join('')).join('|')).toBe(expected)
  for (const line of lines) if (width > 0) expect(line.width).toBeLessThanOrEqual(width)
})

test('a word that is longer than a line is split', () => {
  const lines = breakLines('unbreakablylong', Typeface.of(''), 20, 60)
  expect(lines.length).toBeGreaterThan(2)
  expect(lines.map(line => line.letters.join('')).join('')).toBe('unbreakablylong')
})

test('every letter lies inside the glyph atlas, also at the end of a row', () => {
  const line = Array.from({ length: 200 }, (_, i) => String.fromCharCode(0x4e00 + i))
  const ends = line.map(letter => glyphs.findGlyph(letter, Typeface.of(''), 30)?.u1 ?? 2)
  expect(Math.max(...ends)).toBeLessThanOrEqual(1)
})
