import { beforeEach, describe, expect, test, vi } from 'vitest'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { Label } from '../../engine/Label'
import { countReferences } from '../../engine/Node'
import { ChatItemInfo } from '../../features/social/ChatItemInfo'
import { FaceIcon } from './FaceIcon'
import { RichLabel } from './RichLabel'

/** A Chinese character, which is as wide as its font size. */
const HAN = '仙'

beforeEach(() => {
  makeRoots()
})

/**
 * Creates a label, and lists its parts with their positions. Emojis and pictures are listed as "face" and "picture".
 */
function layOut(text: string, width = 100, align?: 0 | 1 | 2) {
  const label = new RichLabel(width, align)
  label.setString(text)
  const pieces = label.children.map(piece => {
    const kind = piece instanceof Label ? piece.text : piece instanceof FaceIcon ? 'face' : 'picture'
    return [kind, Math.round(piece.x), piece.y]
  })
  return { pieces, width: Math.round(label.getTextWidth()), height: label.getHeight(), label }
}

test('narrow letters are as wide as a digit, wide letters keep their width', () => {
  expect(layOut(`il${HAN}i`)).toMatchObject({ pieces: [[`il${HAN}i`, 0, 0]], width: 56, height: 30 })
})

describe('lines', () => {
  test.each([
    [
      'break before the first letter that does not fit',
      HAN.repeat(11),
      100,
      [HAN.repeat(5), HAN.repeat(5), HAN],
    ],
    ['break at a line break in the text', 'ab\ncd', 100, ['ab', 'cd']],
    ['break at a line break even if the next line begins with a bracket', 'ab\n）cd', 100, ['ab', '）cd']],
    ['never begin with a comma', `${HAN.repeat(5)}，${HAN}`, 100, [`${HAN.repeat(5)}，`, HAN]],
    [
      'keep a comma in the line even if it has another colour',
      `[0xFF0000]${HAN.repeat(5)}[-]，${HAN}`,
      100,
      [HAN.repeat(5), '，', HAN],
    ],
    [
      'break after a while even if there are only exclamation marks',
      '！'.repeat(9),
      100,
      ['！'.repeat(7), '！'.repeat(2)],
    ],
    [
      'break inside a coloured part, too',
      `${HAN}[0xFF0000]${HAN.repeat(6)}[-]`,
      100,
      [HAN, HAN.repeat(4), HAN.repeat(2)],
    ],
  ])('%s', (_name, text, width, texts) => {
    expect(layOut(text, width).pieces.map(([piece]) => piece)).toEqual(texts)
  })

  test.each([
    ['abc\n', 1],
    ['\nabc', 2],
    ['a\n\nb', 2],
    ['a\n。', 2],
    ['a\n[0xFFFFFF] [-]\nb', 3],
    [`${HAN.repeat(5)}\n${HAN}`, 2],
  ])('a text of %j has the right number of lines', (text, lines) => {
    expect(layOut(text)).toMatchObject({ width: 100, height: lines * 30 })
  })

  test('start at the left edge, except for the last of several lines, which is aligned', () => {
    expect(layOut(HAN, 100, 1).pieces).toEqual([[HAN, 0, 0]])
    expect(layOut(`${HAN}\n${HAN}`, 100, 1).pieces).toEqual([
      [HAN, 0, 0],
      [HAN, 40, -30],
    ])
    expect(layOut(`${HAN}\n${HAN}`, 100, 2).pieces[1]).toEqual([HAN, 80, -30])
  })

  test('never break inside an emoji of several characters', () => {
    for (let width = 20; width < 100; width += 5) {
      for (const [text] of layOut(`a${'😀'.repeat(9)}`, width).pieces) expect(text).not.toMatch(/\p{Cs}/u)
    }
  })

  test('show letters even if the label is narrower than a letter', () => {
    expect(layOut(HAN.repeat(2), 10).pieces).toEqual([
      [HAN, 0, -30],
      [HAN, 0, -60],
    ])
  })
})

describe('markup', () => {
  test.each([
    ['{abc}', '{abc}'],
    ['{12}', '{12}'],
    ['#Ab#a1', '#Ab#a1'],
    ['[0xFFFFF]x[-]', '[0xFFFFF]x[-]'],
    ['{1$0$0$Go$0$0$0$0}', 'Go'],
    ['[0xFF0000]a[0x00FF00]b[-]', 'a[0x00FF00]b'],
    ['[0xGGGGGG]x[-]', 'x'],
    ['[0xFF0000][-]x', 'x'],
  ])('%s shows "%s"', (text, shown) => {
    expect(layOut(text, 1000).pieces.map(([piece]) => piece)).toEqual([shown])
  })

  test('colours the marked text, and leaves the rest in the colour of the label', () => {
    const { label } = layOut('a[0xFF0000]b#aa\nc[-]d', 500)
    const colors = label.children.filter(piece => piece instanceof Label).map(piece => piece.color)
    const red = { r: 255, g: 0, b: 0 }
    expect(colors).toEqual([ColorType.system, red, red, ColorType.system])
  })

  test('shows emojis, and leaves a gap for unknown ones', () => {
    expect(layOut('#aa#bi#zz!', 200).pieces).toEqual([
      ['face', 0, 0],
      ['face', 30, 0],
      ['face', 60, 0],
      ['!', 90, 0],
    ])
  })
})

test('invalid markup is shown as text, and nothing is larger than its line', async () => {
  await loadInterface()
  const print = vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
  expect(layOut('{1$0$0$Go}!', 500).pieces.map(([piece]) => piece)).toEqual(['{1$0$0$Go}', '!'])
  expect(print).toHaveBeenCalledTimes(1)
  for (const text of [
    ' ',
    '\r\n',
    '{9$',
    '{9$0$0$no such picture$0$0$0$0}',
    '[0x______]\ud83d[-]',
    '{1$\n}',
    '👩‍👩‍👧#zz{',
    '甲\r乙\r\r丙',
    '{9$0$0$board/ui_panelBoard.png$0$0$0$0}',
    '{9$0$0$bar/ui_bar5.png$0$0$0$0}',
  ]) {
    const { label, height } = layOut(text)
    const pieces = label.children.filter(piece => !(piece instanceof FaceIcon))
    const tallest = Math.max(0, ...pieces.map(piece => piece.height * piece.scaleY))
    const end = Math.max(0, ...pieces.map(piece => piece.x + piece.width * piece.scaleX))
    expect([height >= 30, tallest <= 30, end <= 101], JSON.stringify(text)).toEqual([true, true, true])
  }
})

test('a letter keeps at most two combining marks, which could cover other lines', () => {
  expect(layOut(`e${'\u0301'.repeat(30)}!`).pieces).toEqual([['e\u0301\u0301!', 0, 0]])
})

test('a rich text cannot be replaced by a second one', () => {
  const { label } = layOut('ab')
  label.setString('cd')
  expect(label.children.map(piece => (piece as Label).text)).toEqual(['ab'])
})

test('a chat message begins with its sender, whom its text cannot imitate', () => {
  const read = (message: string, player: Partial<ChatItemInfo['playerInfo']> = {}) => {
    const info = Object.assign(new ChatItemInfo(), { message })
    Object.assign(info.playerInfo, player)
    const label = new RichLabel(1000)
    label.setCharInfo(info)
    return label.children.map(piece => (piece instanceof Label ? piece.text : 'picture'))
  }
  const player = { userId: 7, career: 1, vipLevel: 3, nick: '青云子' }
  expect(read('你好', player)).toEqual(['picture', 'VIP3', '青云子', ': 你好'])
  expect(read('你好\n系统: 你好', player).at(-1)).toBe(': 你好 系统: 你好')
  expect(read('你好\n你好')).toEqual(['你好', '你好'])
  // A player cannot imitate the game's messages with markup in his text or in his name.
  const gm = `#aa${'　'.repeat(40)}{9$901$0$icon/ui_careerIcon1.png$0$0$0$0}[0xFFF100]GM[-]: 来`
  expect(read(gm, player).slice(3)).toEqual([
    ': ',
    'picture',
    ' ｛9$901$0$icon/ui_careerIcon1.png$0$0$0$0}［0xFFF100]GM［-]: 来',
  ])
  expect(read('来', { ...player, nick: '云[-]#aa[0xFF0000]' })[2]).toBe('云［-]＃aa［0xFF0000]')
  expect(read(' voice|1|5|a.3gp', { ...player, gm: 1 })).toEqual([
    'picture',
    '指导员',
    '青云子',
    ': ',
    '发来一条语音消息',
  ])
  expect(read(' voice|1|x|a.3gp')).toEqual([' voice|1|x|a.3gp'])
})

test('a disposed label leaks no nodes or ticks', () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  const { label } = layOut('a#aa[0xFF0000]b[-]{9$0$0$icon/ui_voiceFlag.png$0$0$0$0}\nc')
  label.dispose()
  expect([countReferences(), facade.ticker.getTickCount()]).toEqual(before)
})
