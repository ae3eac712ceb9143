import { describe, expect, test } from 'vitest'
import { ByteArray } from './ByteArray'

function written(size: number, write: (bytes: ByteArray) => void) {
  const bytes = new ByteArray(size)
  write(bytes)
  bytes.setPosition(0)
  return bytes
}

describe('ByteArray', () => {
  test.each([
    ['200 as a byte', 1, (b: ByteArray) => b.writeByte(200), [0xc8]],
    ['40000 as a short', 2, (b: ByteArray) => b.writeShort(40000), [0x9c, 0x40]],
    ['-1 as a number', 8, (b: ByteArray) => b.writeNumber(-1), Array(8).fill(0xff)],
    ['2^32 + 5 as a number', 8, (b: ByteArray) => b.writeNumber(2 ** 32 + 5), [0, 0, 0, 1, 0, 0, 0, 5]],
    ['abc', 5, (b: ByteArray) => b.writeString('abc'), [0, 3, 97, 98, 99]],
    ['a missing text', 2, (b: ByteArray) => b.writeString(undefined), [0, 0]],
  ])('writes %s', (_name, size, write, expected) => {
    expect(written(size, write).toArray()).toEqual(expected)
  })

  test.each([0, 4294967295, 4294967296, 2 * 4294967296 - 1, -1, -4294967297, 2 ** 53 - 1])(
    'reads back the number %d',
    value => {
      expect(written(8, b => b.writeNumber(value)).readNumber()).toBe(value)
    },
  )

  test('reads decimals, flags and texts', () => {
    const bytes = new ByteArray()
    bytes.initFromBytes([0, 0, 1, 58, 2, 0, 0, 1, 58, 255, 2, 0, 3, 0xef, 0xbb, 0xbf])
    expect(bytes.readTmpFloat()).toBe(3.14)
    expect(bytes.readTmpFloat()).toBe(3140)
    expect(bytes.readBoolean()).toBe(false)
    expect(bytes.readString()).toBe('\ufeff')
  })

  test.each([
    ['that runs past the end', [0, 5, 97]],
    ['of a negative length', [0xff, 0xff, 97]],
    ['that is not valid UTF-8', [0, 1, 0xff]],
  ])('refuses a text %s', (_name, raw) => {
    const bytes = new ByteArray()
    bytes.initFromBytes(raw)
    expect(() => bytes.readString()).toThrow()
  })

  test('copies a part and refuses one that runs past the end', () => {
    const source = written(6, b => b.writeString('abcd'))
    const target = new ByteArray(8)
    target.setPosition(3)
    target.copyFrom(source, 1, 5)
    expect([target.toArray(), target.getPosition(), source.getPosition()]).toEqual([
      [0, 0, 0, 4, 97, 98, 99, 100],
      8,
      0,
    ])
    target.setPosition(0)
    expect(() => target.copyFrom(source, 2, 5)).toThrow()
  })

  test('writes nothing of a text that does not fit', () => {
    const bytes = new ByteArray(6)
    expect(() => bytes.writeString('中文字')).toThrow()
    expect(bytes.getPosition()).toBe(0)
  })
})
