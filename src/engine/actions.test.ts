import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  call,
  countActiveNodes,
  delay,
  easeIn,
  fadeTo,
  moveBy,
  moveTo,
  repeatForever,
  sequence,
} from './actions'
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

test('one action after the other loses no time between them', () => {
  const done = vi.fn()
  const walk = moveTo(0.025, { x: 10, y: 0 })
  node.runAction(sequence(walk, delay(0.025), moveBy(0.05, { x: 0, y: 30 }), call(done)))
  play(3)
  expect(node.getPosition()).toEqual({ x: 10, y: 0 })
  play(1)
  expect(node.y).toBeCloseTo(10)
  play(2)
  expect(node.y).toBeCloseTo(30)
  expect(done).toHaveBeenCalledTimes(1)
  expect(countActiveNodes()).toBe(0)
})

test('what repeats keeps its rhythm, and what takes no time does not hang the game', () => {
  const beat = vi.fn()
  node.runAction(repeatForever(sequence(delay(0.025), call(beat))))
  play(60)
  expect(beat).toHaveBeenCalledTimes(40)
  node.stopAllActions()
  node.runAction(repeatForever(call(beat)))
  play(1)
  expect(beat).toHaveBeenCalledTimes(41)
  node.stopAllActions()
})

test('an action may stop all of its node, itself included', () => {
  node.runAction(call(() => node.stopAllActions()))
  node.runAction(moveTo(1, { x: 100, y: 0 }))
  play(2)
  expect(node.x).toBe(0)
})

test('a node off the screen waits', () => {
  node.runAction(fadeTo(1, 0, easeIn))
  play(30)
  expect(node.opacity).toBeCloseTo(255 * 0.75)
  engine.scene!.removeChild(node, false)
  play(30)
  engine.scene!.addChild(node)
  play(30)
  expect(node.opacity).toBe(0)
})
