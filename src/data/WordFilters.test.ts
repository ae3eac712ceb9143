import { beforeEach, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { facade } from '../core/roots'
import { ByteArray } from '../net/ByteArray'
import { longStr, packed } from '../net/wire'
import { WordFilters } from './WordFilters'

/** Word filters from lists as in the template file. `newcomers` are the words for players who are not VIP. */
function makeFilters(lists: Partial<Record<'names' | 'chat' | 'signs' | 'newcomers' | 'refused', string>>) {
  const { names = '', chat = '', signs = '', newcomers = '', refused = '' } = lists
  const payload = new ByteArray()
  payload.initFromBytes(
    packed(out => {
      out.writeInt(0)
      for (const text of [names, chat, '', '', '', '外挂', signs, newcomers, refused])
        longStr.write(out, text)
    }),
  )
  const filters = new WordFilters()
  filters.initData(payload)
  return filters
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  makeRoots()
})

test.each([
  ['买金', '*'],
  ['金 买\n 金 多', '金*多'],
  ['买金买金', '**'],
  ['找微信88', '找*88'],
  ['找V信', '找*'],
  ['用外挂', '用*'],
  ['welcome', 'welcome'],
  ['a.b', '*'],
  ['(-:', '*'],
  [' \n ', ''],
  ['平安'.repeat(20000), '平安'.repeat(20000)],
])('forbidden words in chat are masked, also if blanks split them (case %#)', (text, shown) => {
  const filters = makeFilters({ chat: ',买金,[微V]信,a\\.b,(-:,z*,' })
  expect(filters.filtChat(text)).toBe(shown)
})

test('some words are masked only in the messages of players who are not VIP', () => {
  const filters = makeFilters({ newcomers: '网址' })
  expect([filters.filtChat('网址'), filters.filtChat('网址', true)]).toEqual(['*', '网址'])
  expect([filters.checkChat('网址'), filters.checkChat('网址', true)]).toEqual([false, true])
})

test('a text with a forbidden character is refused', () => {
  const filters = makeFilters({ chat: '坏', signs: '9-11,8238,x' })
  expect(filters.filtChat('坏\t')).toBeNull()
  expect([8, 9, 11, 12, 8238].map(code => filters.checkWord(code))).toEqual([true, false, false, true, false])
  expect(makeFilters({}).checkWord(0), 'an empty entry stands for the code 0').toBe(false)
})

test.each([
  ['逍遥子', true],
  ['官方客服', false],
  ['用外挂', false],
  ['卖网址', false],
  ['盗号者', false],
  ['一二三郎', true],
  ['1２叁四', false],
  ['官 方', false],
  ['官\u200b方', false],
  ['卖　网　址', false],
  ['free gold', false],
  ['ｆｒｅｅ　ｇｏｌｄ', false],
  ['ＧＯＬＤ青云', true],
  ['青 云', true],
  [' 　', false],
  ['\u3164\u3164', false],
])('the name "%s" is allowed: %s', (name, allowed) => {
  const filters = makeFilters({ names: '官方,free gold', newcomers: '网址', refused: '盗号' })
  expect(filters.checkName(name)).toBe(allowed)
})

test('in the length of a text each Chinese character and each ^ counts as two', () => {
  const filters = makeFilters({})
  expect(['ab', '逍遥', 'a^', ''].map(text => filters.getStringLen(text))).toEqual([2, 4, 3, 0])
})

test('the client tells the server when a player uses a word that the server has blocked', () => {
  const filters = makeFilters({})
  const send = vi.spyOn(facade.accountMessageSender, 'sendChatFilt').mockImplementation(() => {})
  filters.setFenghaoData('|||秘密|||密谋')
  filters.setFenghaoData('')
  expect(['你好', '一个秘密', '密谋秘密'].map(text => filters.CanSendWithFenghao(text))).toEqual([
    true,
    false,
    false,
  ])
  expect(send).toHaveBeenCalledTimes(2)
})
