import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { fillTable } from '../../tests/support/fillTable'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { EffectTemplateInfo } from '../data/templates/EffectTemplateList'
import { engine } from '../engine/engine'
import { countReferences, Node } from '../engine/Node'
import type { Sprite } from '../engine/Sprite'
import { filled } from '../net/wire'

const ONCE = -1
const ENDLESS = 999999999
const GLOW = 27

let files: FakeFiles
let container: Node
let over: () => unknown

beforeEach(() => {
  makeRoots()
  files = FakeFiles.install()
  const names = Array.from({ length: 4 }, (_, i) => `7_1074_${1000 + i}.png`)
  files.frames.set('res/imgs/effects/1074.plist', names)
  const frames = ['0', '1', '1', '3']
  const row = (id: number, time: number) =>
    filled(EffectTemplateInfo, { id, frames, time, picPath: 1074, xoffset: 5, yoffset: 7, scale: 0.5 })
  fillTable(gameData.allTemplates.effectTemplateList, [
    row(1, ONCE),
    row(2, 30),
    row(3, ENDLESS),
    row(GLOW, ONCE),
  ])
  container = new Node()
  over = vi.fn()
})

function play(id: number, { isScene = false, autoDispose = true } = {}) {
  const effect = facade.effectManager.create(id, isScene, { x: 100, y: 200 }, autoDispose)!
  effect.addTo(container, 3).setCallback(over, {}).play()
  return effect
}

/** The index of the visible frame, or '' if there is none. */
const shown = () =>
  (container.children as Sprite[]).map(sprite => sprite.getSpriteFrame()?.name.slice(-5, -4)).join()

/** The index of the visible frame after each tick, starting when the atlas is loaded. */
async function watch(frames: number) {
  const seen: string[] = []
  await playFrames(2)
  for (let i = 0; i < frames; i++) {
    await playFrames(1)
    seen.push(shown())
  }
  return seen.join('|')
}

describe('an effect', () => {
  test('plays its frames once if its template has no time', async () => {
    play(1)
    expect(await watch(13)).toBe('||0|0|0|1|1|1|1|1|1||')
    expect(over).toHaveBeenCalledOnce()
  })

  test('shows a new frame in each tick if it is the glow of a weapon', async () => {
    play(GLOW)
    expect(await watch(5)).toBe('0|1|1||')
  })

  test('repeats its frames for the time of its template, and ends with the last frame', async () => {
    play(2)
    await playFrames(2 + 35)
    expect(over).not.toHaveBeenCalled()
    await playFrames(1)
    expect([shown(), over]).toEqual(['', expect.toSatisfy(call => call.mock.calls.length === 1)])
  })

  test('plays until it is disposed if its time is endless', async () => {
    const effect = play(3)
    await playFrames(1000)
    expect(shown()).not.toBe('')
    effect.dispose()
    effect.dispose()
    expect([shown(), over]).toEqual(['', expect.toSatisfy(call => call.mock.calls.length === 0)])
  })
})

test('an effect is moved by the offset of its template, and has y downwards in the scene', async () => {
  play(3)
  const sceneEffect = play(3, { isScene: true })
  sceneEffect.setRotate(30)
  sceneEffect.setAlpha(100)
  sceneEffect.setScaleX(-2)
  await playFrames(5)
  expect(container.children).toMatchObject([
    { x: 105, y: 207, scaleX: 0.5, rotation: 0, opacity: 255, zOrder: 3 },
    { x: 105, y: -207, scaleX: -2, scaleY: 0.5, opacity: 255 },
  ])
  sceneEffect.setAlpha(100)
  expect(container.children[1]).toMatchObject({ opacity: 100 })
  expect(container.children[1]!.rotation).toBeCloseTo(30)
})

test('an effect that is stopped or removed while its atlas loads does not appear', async () => {
  files.hold()
  const [stopped, hidden] = [play(3), play(3)]
  await playFrames(4)
  stopped.stop()
  hidden.removeFromContainer()
  files.release()
  await playFrames(10)
  expect(shown()).toBe('')
  hidden.addToContainer()
  stopped.play(3)
  await playFrames(3)
  expect(shown()).toMatch(/^\d,3$/)
})

test('an effect without autoDispose can be played again, starting at a given frame', async () => {
  const effect = play(1, { autoDispose: false })
  await playFrames(2 + 12)
  expect(over).toHaveBeenCalledOnce()
  const twin = play(3)
  await playFrames(9)
  effect.play(twin.getCurrentFrame())
  await playFrames(3)
  expect(shown()).toBe('3,3')
  expect(files.reads).toHaveLength(2)
})

test('an effect does not appear in a container that was released before the first frame', async () => {
  play(3)
  facade.displayFactory.release(container)
  await playFrames(6)
  expect(container.children).toEqual([])
})

test('an effect whose atlas cannot be loaded calls its callback and is disposed', async () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  files.missingPaths.add('res/imgs/effects/1074.png')
  play(3)
  await playFrames(3)
  expect(over).toHaveBeenCalledOnce()
  expect([countReferences(), facade.ticker.getTickCount()]).toEqual(before)
})

test('an atlas is removed from memory some time after its last effect', async () => {
  play(1)
  await watch(13)
  const atlas = () => engine.textures.get('res/imgs/effects/1074.png')
  expect(atlas()).not.toBeNull()
  const { now } = engine
  engine.now = () => now() + 180_000
  await playFrames(4)
  expect(atlas()).toBeNull()
  engine.now = now
})
