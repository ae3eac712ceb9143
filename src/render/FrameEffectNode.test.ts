import { beforeEach, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { EffectTemplateInfo } from '../data/templates/EffectTemplateList'
import { engine } from '../engine/engine'
import { countReferences, Node } from '../engine/Node'
import type { Sprite } from '../engine/Sprite'
import { filled } from '../net/wire'
import { FrameEffectNode } from './FrameEffectNode'

const ONCE = -1

let files: FakeFiles
let clock: number
let parent: Node
let over: () => unknown

beforeEach(() => {
  clock = 1_000_000
  engine.now = () => clock
  makeRoots()
  gameData.serverTime.syncTime(1_500_000_000)
  files = FakeFiles.install()
  files.frames.set('res/imgs/effects/8.plist', ['7_8_1000.png', '7_8_1001.png'])
  parent = new Node()
  over = vi.fn()
})

function play(time: number, autoDispose = true, stopAtEnd = false) {
  const info = { id: 1, picPath: 8, frames: ['0', '1', '2'], time, xoffset: 5, yoffset: 6, scale: 1 }
  const effect = new FrameEffectNode(filled(EffectTemplateInfo, info), true, autoDispose, stopAtEnd)
  parent.addChild(effect)
  effect.setCallback(over, {}).play()
  return effect
}

const shown = () => parent.children.map(node => (node.children[0] as Sprite).getSpriteFrame()?.name)

test('an effect without a time plays once at its position, and is disposed', async () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  const effect = play(ONCE)
  effect.move(10, 20)
  await playFrames(2 + 6)
  expect(effect.getCurrentFrameName()).toBe('7_8_1001.png')
  expect(effect.children[0]!.toScene({ x: 2.5, y: 2.5 })).toEqual({ x: 15, y: -26 })
  await playFrames(3)
  expect(over).toHaveBeenCalledOnce()
  effect.dispose()
  expect([countReferences(), facade.ticker.getTickCount(), shown()]).toEqual([...before, []])
})

test('an effect ends after its time in milliseconds, and skips missing frames', async () => {
  play(500)
  await playFrames(2 + 9)
  expect(shown()).toEqual(['7_8_1001.png'])
  clock += 499
  await playFrames(30)
  expect(over).not.toHaveBeenCalled()
  clock += 1
  await playFrames(4)
  expect(over).toHaveBeenCalledOnce()
})

test('at its end an effect may stay visible, or leave its parent and be used again', async () => {
  const staying = play(ONCE, true, true)
  const leaving = play(ONCE, false)
  await playFrames(12)
  expect(parent.children).toEqual([staying])
  expect(over).toHaveBeenCalledTimes(2)
  parent.addChild(leaving)
  leaving.setEnabled(true)
  await playFrames(3)
  expect(shown()).toEqual(['7_8_1001.png', '7_8_1000.png'])
})

test('an effect that is stopped while its atlas loads does not begin', async () => {
  files.hold()
  const effect = play(ONCE)
  await playFrames(4)
  effect.setEnabled(false)
  files.release()
  await playFrames(10)
  expect([shown(), effect.getCurrentFrameName()]).toEqual([[undefined], null])
})
