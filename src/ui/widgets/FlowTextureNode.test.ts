import { expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import { countReferences } from '../../engine/Node'
import { ScrollingTexture } from '../../engine/ScrollingTexture'
import { FlowTextureNode } from './FlowTextureNode'

test('a flowing texture scrolls when both of its pictures are loaded, and repeats itself', async () => {
  makeRoots()
  FakeFiles.install()
  const before = [countReferences(), facade.ticker.getTickCount()]
  const node = new FlowTextureNode('water.png', 'shore.png', 100, 0.5, -0.25)
  await playFrames(2)
  expect([engine.textures.size, node.children]).toEqual([1, []])
  await playFrames(2)
  const [flow] = node.children as ScrollingTexture[]
  expect(flow).toMatchObject({ width: 100, height: 100 })

  const setOffset = vi.spyOn(ScrollingTexture.prototype, 'setOffset')
  await playFrames(120)
  const offsets = setOffset.mock.calls.map(([u]) => u)
  expect(Math.max(...offsets)).toBeCloseTo(1)
  expect(offsets.filter(u => u === 0)).toHaveLength(1)
  expect(setOffset.mock.lastCall![1]).toBeCloseTo(-124 / 240)
  node.dispose()
  expect([countReferences(), facade.ticker.getTickCount()]).toEqual(before)
})
