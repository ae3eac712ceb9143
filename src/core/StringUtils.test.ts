import { deflateRawSync } from 'node:zlib'
import { describe, expect, test } from 'vitest'
import { format } from '../host/format'
import { ByteArray } from '../net/ByteArray'
import { StringUtils } from './StringUtils'

const utils = new StringUtils()

function bytesOf(content: Uint8Array) {
  const bytes = new ByteArray()
  bytes.initFromBytes(content)
  return bytes
}

describe('StringUtils', () => {
  test('inflates a raw stream into a new array whose position is at the start', () => {
    const unpacked = utils.inflate(bytesOf(deflateRawSync(new Uint8Array([0, 0, 0, 7, 9]))))
    expect(unpacked.getPosition()).toBe(0)
    expect([unpacked.readInt(), unpacked.readByte(), unpacked.getLength()]).toEqual([7, 9, 5])
  })

  test('throws if a compressed stream is damaged or cut off', () => {
    const packed = deflateRawSync(Buffer.from('很久很久以前'.repeat(100)))
    expect(() => utils.inflate(bytesOf(packed.subarray(0, packed.length - 4)))).toThrow()
    expect(() => utils.inflate(bytesOf(new Uint8Array([255, 1, 2, 3])))).toThrow()
  })

  test('calculates the MD5 digest of the UTF-8 bytes of a text', () => {
    expect(utils.md5('')).toBe('d41d8cd98f00b204e9800998ecf8427e')
    expect(utils.md5('中文')).toBe('a7bac2239fcdcb3a067903d8077c4a07')
  })
})

describe('a list that is packed into a text', () => {
  test('keeps the order and the values of its entries', () => {
    expect(utils.strItemSplitToInts('101,3|102,-1|7')).toEqual([[101, 3], [102, -1], [7]])
    expect(utils.strItemSplitToStrs('你好,1|再见,2')).toEqual([
      ['你好', '1'],
      ['再见', '2'],
    ])
    expect(utils.strSplitToPoints('40,80|1,2')).toEqual([
      { x: 40, y: 80 },
      { x: 1, y: 2 },
    ])
    expect(utils.strSplitToPropertys('3,250')).toMatchObject([{ id: 3, value: 250 }])
    expect(utils.strSplitToInts('3,0', ',')).toEqual([3, 0])
    expect(utils.strSplitToInts('1203', '')).toEqual([1, 2, 0, 3])
  })

  test('is empty if the text is empty', () => {
    expect(utils.strItemSplitToInts('')).toEqual([])
    expect(utils.strItemSplitToStrs('')).toEqual([])
    expect(utils.strSplitToInts('', ',')).toEqual([])
    expect(utils.strSplitToPoints('')).toEqual([])
    expect(utils.strSplitToPropertys('')).toEqual([])
  })
})

test('format fills placeholders with values given one by one or as a list', () => {
  expect(format('{1}服 {0}，{0}', '青云', 12)).toBe('12服 青云，青云')
  expect(format('{0}/{1}', ['$&', 0.5])).toBe('$&/0.5')
})

test.each([
  [9999, '9999'],
  [10000, '1万'],
  [19999, '1.9万'],
  [99999999, '9999.9万'],
  [250000000, '2.5亿'],
])('an amount of %i is shown as %s', (count, text) => {
  expect(utils.getWanCount(count)).toBe(text)
})

test.each([
  [12345, '12345'],
  [99999, '99999'],
  [100000, '10万'],
  [123000, '12.3万'],
  [123001, '12.4万'],
  [99999001, '1亿'],
  [250000001, '2.6亿'],
])('a required amount of %i is shown as %s', (count, text) => {
  expect(utils.getNeedCount(count)).toBe(text)
})

test.each([
  [0, '00000'],
  [1, '30000'],
  [5, '33333'],
  [6, '40000'],
  [30, '66666'],
])('star level %i is shown with the star colours %s', (level, shown) => {
  const stars = Array.from({ length: 5 }, () => ({ name: '', setFrame: noteName }))
  utils.setQVStarListColor(stars, level)
  expect(stars.map(star => star.name.match(/\d/)?.[0]).join('')).toBe(shown)
})

function noteName(this: { name: string }, name: string) {
  this.name = name
}
