import { beforeEach, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import { Node } from '../../engine/Node'
import { MemoryTester } from './MemoryTester'
import { OpacityEffect } from './OpacityEffect'
import { RotationEffect } from './RotationEffect'

beforeEach(async () => {
  makeRoots()
  await loadInterface()
})

test('the opacity and rotation effects animate their picture until they are disposed', () => {
  const before = countLiveObjects()
  const pulse = new OpacityEffect('effect/effect_12.png', -5)
  const turn = new RotationEffect('effect/effect_10.png', 5)
  const seen = Array.from({ length: 102 }, () => {
    engine.step()
    return [pulse.children[0]!.opacity, Math.round(turn.children[0]!.rotation)]
  })
  expect([1, 51, 52, 102].map(tick => seen[tick - 1])).toEqual([
    [250, 5],
    [0, 255],
    [5, 260],
    [255, 510],
  ])
  for (const effect of [pulse, turn]) effect.dispose()
  expect(countLiveObjects()).toEqual(before)
})

test('the memory test bench adds a picture with each press on its first button', () => {
  const { topLayer } = facade.layerManager
  new MemoryTester(new Node())
  for (const x of [50, 50, 50, 100]) new Finger().tap(x, 50)
  expect(topLayer.children.filter(node => node.x === 300)).toHaveLength(3)
})
