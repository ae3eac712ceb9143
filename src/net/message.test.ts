import { expect, test } from 'vitest'
import { bytes } from '../../tests/support/bytes'
import { message } from './message'
import { i8, list, num64, packed, str } from './wire'

const invitation = message(7, { host: num64, guests: list(i8, str) })

test('a message reads and writes its fields in the declared order', () => {
  const written = '0000000000000005 02 "甲" "乙"'
  const values = { guests: ['甲', '乙'], host: 5 }
  expect(invitation.read(bytes(written))).toEqual(values)
  expect(packed(out => invitation.write(out, values))).toEqual(new Uint8Array(bytes(written).getBuffer()))
})
