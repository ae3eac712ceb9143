import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import { Node } from '../../engine/Node'
import { ProgressTimer } from '../../engine/ProgressTimer'
import type { Sprite } from '../../engine/Sprite'
import { CooldownMaskNode } from './CooldownMaskNode'
import { PageDotView } from './PageDotView'
import { StarView } from './StarView'

const device = engine.files.device

beforeEach(async () => {
  engine.files.device = device
  makeRoots()
  await loadInterface()
})

/** The last digits in the picture names of all visible children. */
const getFrameNumbers = (view: Node) =>
  view.children
    .filter(({ visible }) => visible)
    .map(node => Number((node as Sprite).getSpriteFrame()!.name.at(-5)))
const getXPositions = (view: Node) => view.children.filter(({ visible }) => visible).map(({ x }) => x)

test('stars are centred, and the first ones are lit', () => {
  const view = new StarView()
  view.setInfo(5, 3, 2)
  expect([getFrameNumbers(view), getXPositions(view)]).toEqual([
    [2, 2, 2, 0, 0],
    [-80, -40, 0, 40, 80],
  ])
  view.setInfo(3, 7, 9)
  expect([getFrameNumbers(view), getXPositions(view)]).toEqual([
    [6, 6, 6],
    [-40, 0, 40],
  ])
})

test('the page indicator lights the dot of the current page', () => {
  const view = new PageDotView(3)
  view.setPage(5)
  expect(getFrameNumbers(view)).toEqual([1, 1, 2])
  view.resetCount(4, 1)
  view.resetCount(4, 2)
  expect(getFrameNumbers(view)).toEqual([1, 2, 1, 1])
  view.setPage(-1)
  expect(getFrameNumbers(view)).toEqual([1, 1, 1, 1])
  expect(getFrameNumbers(new PageDotView(1))).toEqual([])
})

describe('the cooldown mask of a skill', () => {
  const play = (frames: number) => {
    for (let i = 0; i < frames; i++) engine.step()
  }
  const covered = (mask: Node) =>
    mask.children.filter(node => node instanceof ProgressTimer).map(({ percentage }) => percentage)

  test('is swept away and removed from the button', async () => {
    FakeFiles.install()
    const button = new Node()
    const mask = new CooldownMaskNode(button, { width: 90, height: 90 })
    mask.start(3000)
    expect([mask.parent === button, covered(mask)]).toEqual([true, []])
    // The cooldown starts again when the picture is loaded, which happens in the third of these frames.
    await playFrames(4)
    play(89)
    expect(covered(mask)).toEqual([50])
    play(91)
    expect([mask.parent === null, covered(mask)]).toEqual([true, [0]])
    mask.start(0)
    play(1)
    expect(mask.parent === null).toBe(true)
  })

  test('can be disposed before its picture is loaded', async () => {
    FakeFiles.install()
    const fail = vi.spyOn(facade, 'doPrintError')
    const mask = new CooldownMaskNode(new Node(), { width: 90, height: 90 })
    mask.dispose()
    await playFrames(4)
    expect([mask.children, fail.mock.calls]).toEqual([[], []])
  })
})
