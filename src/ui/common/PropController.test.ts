import { beforeEach, expect, test, vi } from 'vitest'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import { Node } from '../../engine/Node'
import { PropController } from './PropController'
import { PropInfo, StepType } from './PropInfo'

let node: Node
let steps: PropController

beforeEach(() => {
  makeRoots()
  node = new Node()
  steps = new PropController()
})

/** Plays some frames, and returns the value after each of them. */
function play(frames: number, read: () => number) {
  return Array.from({ length: frames }, () => {
    engine.step()
    return read()
  })
}

test.each<[string, [ticks: number, from: number, to: number, speed: number, more: number], number[]]>([
  ['accelerates', [0, 0, 300, 10, 5], [10, 25, 45, 70, 100, 135, 175, 220, 300, 300]],
  ['has no acceleration', [0, 0, 100, 10, 0], [10, 20, 30, 40, 50, 60, 70, 80, 90, 100]],
  ['has reached its last frame', [2, 50, 0, 10, 0], [60, 70, 0, 0]],
])('an animation step that %s takes the expected values', (_name, step, values) => {
  steps.setInfo([new PropInfo(node, StepType.y, ...step)])
  steps.pStart()
  expect(play(values.length, () => node.y)).toEqual(values)
})

test('animation steps run one after the other, call back at the end, and can run again', () => {
  const end = vi.fn()
  const ticks = facade.ticker.getTickCount()
  steps.setInfo([
    new PropInfo(node, StepType.x, 0, 0, 20, 10, 0),
    new PropInfo(node, StepType.wait, 2, 0, 0, 0, 0),
  ])
  steps.addInfo(new PropInfo(node, StepType.scale, 0, 0.8, 1, 0.1, 0))
  steps.setCallBack(end, end)
  for (let round = 1; round <= 2; round++) {
    steps.pStart()
    expect(play(4, () => node.x).at(-1)).toBe(20)
    expect(end).toHaveBeenCalledTimes(round - 1)
    expect(play(3, () => node.scaleX).at(-1)).toBe(1)
    expect(end).toHaveBeenCalledTimes(round)
  }
  expect(facade.ticker.getTickCount()).toBe(ticks)
})

test('the callback also runs when the animation steps are stopped early', () => {
  const end = vi.fn()
  steps.setInfo([new PropInfo(node, StepType.x, 0, 0, 20, 0, 0)])
  steps.setCallBack(end, end)
  steps.pStart()
  play(50, () => node.x)
  expect(end).not.toHaveBeenCalled()
  steps.pEnd()
  expect(end).toHaveBeenCalledOnce()
})
