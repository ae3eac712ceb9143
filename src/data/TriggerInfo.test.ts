import { expect, test } from 'vitest'
import { ByteArray } from '../net/ByteArray'
import { TriggerInfo } from './TriggerInfo'

test('reads its byte form and stops behind it', () => {
  const bytes = new ByteArray()
  const params = [0, 1, 0x87, 0x15, 0, 0, 0, 0, 0xff, 0xff, 0xff, 0xff, 0, 0, 0, 9]
  bytes.initFromBytes([3, 0, 103, 0, 0, 1, 0x41, ...params, 7])
  const info = new TriggerInfo().readFrom(bytes)
  expect(info).toMatchObject({ type: 3, action: 103, group: 0, descript: 'A', params: [100117, 0, -1, 9] })
  expect(bytes.readByte()).toBe(7)
})

test.each(['3$103$0$0$100117$0$0$0', '3$103$0$0$100117$0$0$0$more'])('reads its text form %s', text => {
  const info = new TriggerInfo().initWithString(text)
  expect(info).toMatchObject({ type: 3, action: 103, group: 0, descript: '0', params: [100117, 0, 0, 0] })
})

test('refuses a text with too few fields', () => {
  expect(() => new TriggerInfo().initWithString('3$103$0$0$1$0$0')).toThrow('TriggerInfo param error:3$103')
})

test('has no parameters before any are given', () => {
  expect(new TriggerInfo().params).toEqual([])
})
