import { expect, test } from 'vitest'
import { ByteArray } from '../net/ByteArray'
import { TriggerInfo } from './TriggerInfo'

test('reading a trigger leaves the bytes behind it unread', () => {
  const bytes = new ByteArray()
  const params = [0, 1, 0x87, 0x15, 0, 0, 0, 0, 0xff, 0xff, 0xff, 0xff, 0, 0, 0, 9]
  bytes.initFromBytes([3, 0, 103, 0, 0, 1, 0x41, ...params, 7])
  const info = new TriggerInfo().readFrom(bytes)
  expect(info).toMatchObject({ type: 3, action: 103, group: 0, descript: 'A', params: [100117, 0, -1, 9] })
  expect(bytes.readByte()).toBe(7)
})

test.each(['3$103$0$0$100117$0$0$0', '3$103$0$0$100117$0$0$0$more'])('triggers are read from %s', text => {
  const info = new TriggerInfo().initWithString(text)
  expect(info).toMatchObject({ type: 3, action: 103, group: 0, descript: '0', params: [100117, 0, 0, 0] })
})

test('a trigger text with too few fields throws', () => {
  expect(() => new TriggerInfo().initWithString('3$103$0$0$1$0$0')).toThrow('TriggerInfo param error:3$103')
})

test('a new trigger has no parameters', () => {
  expect(new TriggerInfo().params).toEqual([])
})
