import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { call, countActiveNodes, delay, fadeTo, sequence } from './actions'
import { engine } from './engine'
import { Node } from './Node'
import { Scene } from './Scene'

let node: Node

function play(frames: number) {
  for (let i = 0; i < frames; i++) engine.step()
}

beforeEach(() => {
  engine.scene = new Scene()
  node = new Node()
  engine.scene.addChild(node)
})

afterEach(() => {
  engine.scene = null
})

test('a sequence of actions loses no time between them', () => {
  const done = vi.fn()
  node.runAction(sequence(fadeTo(0.025, 240), delay(0.025), fadeTo(0.05, 0), call(done)))
  play(3)
  expect(node.opacity).toBe(240)
  play(1)
  expect(node.opacity).toBeCloseTo(160)
  play(2)
  expect(node.opacity).toBe(0)
  expect(done).toHaveBeenCalledTimes(1)
  expect(countActiveNodes()).toBe(0)
})

test('an action may stop all actions of its node, including itself', () => {
  node.runAction(call(() => node.stopAllActions()))
  node.runAction(fadeTo(1, 0))
  play(2)
  expect(node.opacity).toBe(255)
})

test('the actions of a node pause while it is not in the scene', () => {
  node.runAction(fadeTo(1, 0))
  play(30)
  expect(node.opacity).toBeCloseTo(255 / 2)
  engine.scene!.removeChild(node, false)
  play(30)
  engine.scene!.addChild(node)
  play(30)
  expect(node.opacity).toBe(0)
})
