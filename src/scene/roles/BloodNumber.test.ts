import { beforeAll, beforeEach, expect, test } from 'vitest'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { runFrames } from '../../../tests/support/runFrames'
import { CommonStaticType } from '../../data/CommonStaticType'
import { Node } from '../../engine/Node'
import type { Sprite } from '../../engine/Sprite'
import { BloodNumber, HitType } from './BloodNumber'

const { attackResult_common, attackResult_miss, attackResult_powerHit } = CommonStaticType

let layer: Node

beforeAll(() => {
  makeRoots()
  return loadInterface()
})

beforeEach(() => {
  makeRoots()
  layer = new Node()
})

function show(value: number, result: number, hitType: number) {
  const number = new BloodNumber(layer)
  number.setData(value, result, hitType)
  number.play()
  number.move(100, 50)
  return layer.children[0]!
}

test.each([
  ['a hit by the player', -12, attackResult_common, HitType.dealt, ['bloodNum0_1', 'bloodNum0_2']],
  [
    'a critical hit by the player',
    -1,
    attackResult_powerHit,
    HitType.dealt,
    ['bloodNum0_hit', 'bloodNum0_1'],
  ],
  ['a hit by the player’s pet', -3, attackResult_common, HitType.dealtByPet, ['bloodNum1_3']],
  ['a miss', 0, attackResult_miss, HitType.dealt, ['bloodMiss']],
  ['a hit on the player', -4, attackResult_common, HitType.taken, ['bloodPlus2', 'bloodNum3_4']],
  ['a critical hit on the player', -4, attackResult_powerHit, HitType.taken, ['bloodPlus2', 'bloodNum3_4']],
  ['healing', 5, attackResult_common, HitType.healed, ['bloodPlus1', 'bloodNum2_5']],
])('%s has its own digits', (_what, value, result, hitType, expected) => {
  const digits = show(value, result, hitType).children
  expect(digits.map(digit => (digit as Sprite).getSpriteFrame()!.name)).toEqual(
    expected.map(name => `scene/${name}.png`),
  )
})

test.each([
  ['a normal hit', attackResult_common, [0.4, 0.46, 0.94, 1, 1.27, 1.3, 0.81, 0.81]],
  ['a critical hit', attackResult_powerHit, [0.6, 0.66, 1.14, 1.5, 1.77, 1.95, 1.46, 1.46]],
])('the number of %s pops up, stands still, drifts away and disappears', (_what, result, scales) => {
  const number = show(-1, result, HitType.dealt)
  const seen = [0, 1, 8, 1, 9, 1, 14, 5].map(count => {
    runFrames(count)
    return number.scaleX
  })
  expect(seen).toEqual(scales.map(scale => expect.closeTo(scale)))
  expect(number.y).toBeGreaterThanOrEqual(-50 + 9 * 4 + 15)
  runFrames(1)
  expect(layer.children).toEqual([])
})

test('a number that is moved before it is shown appears at that place', () => {
  const number = new BloodNumber(layer)
  number.move(100, 50)
  number.play()
  expect(layer.children[0]!.getPosition()).toEqual({ x: 100, y: -50 })
})
