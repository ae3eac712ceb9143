import { expect, test } from 'vitest'
import { ByteArray } from './ByteArray'
import { float, i8, i16, i32, list, longStr, mapped, packed, record, str, times, wireRecord } from './wire'

const place = mapped(
  str,
  text => text.split(',').map(Number),
  values => values.join(','),
)

class Stake extends wireRecord({ id: i16, place }) {
  get x() {
    return this.place[0]
  }
}

class Fence extends wireRecord(
  { stakes: list(i8, record(Stake)), width: float, doors: times(2, i8), note: longStr },
  Stake,
) {}

const literal = [
  0,
  7,
  0,
  3,
  49,
  44,
  50, // the base record: id 7 at "1,2"
  1,
  0,
  8,
  0,
  1,
  51, // one stake: id 8 at "3"
  0,
  0,
  0,
  15,
  1, // 1.5
  4,
  5,
  0,
  0,
  0,
  2,
  0xc3,
  0xa4,
] // prettier-ignore

test('a record reads its fields in the declared order, those of its base first', () => {
  const bytes = new ByteArray()
  bytes.initFromBytes(literal)
  const fence = new Fence().readFrom(bytes)
  expect(fence).toMatchObject({ id: 7, place: [1, 2], width: 1.5, doors: [4, 5], note: 'ä' })
  expect(fence.x).toBe(1)
  expect(fence.stakes[0]).toBeInstanceOf(Stake)
  expect(fence.stakes[0]!.x).toBe(3)
  expect(bytes.getPosition()).toBe(literal.length)
})

test('a record is written back to the bytes from which it was read', () => {
  const bytes = new ByteArray()
  bytes.initFromBytes(literal)
  const fence = new Fence().readFrom(bytes)
  expect([...packed(out => fence.writeTo(out))]).toEqual(literal)
})

test('new records do not share the initial values of their fields', () => {
  const [one, other] = [new Fence(), new Fence()]
  one.stakes.push(new Stake())
  expect(other.stakes).toEqual([])
  expect(other.doors).toEqual([0, 0])
})

test('reading a list of negative length throws', () => {
  const bytes = new ByteArray()
  bytes.initFromBytes([0xff])
  expect(() => list(i8, i32).read(bytes)).toThrow(RangeError)
})
