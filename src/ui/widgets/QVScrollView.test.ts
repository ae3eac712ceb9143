import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countAlive } from '../../../tests/support/countAlive'
import { Finger } from '../../../tests/support/Finger'
import { makeRoots } from '../../../tests/support/roots'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import type { Node } from '../../engine/Node'
import { QVScrollPageController } from './QVScrollPageController'
import { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

const SIZE = { width: 100, height: 100 }

let scene: Node
let now = 0

beforeEach(() => {
  scene = makeRoots().scene
  vi.spyOn(gameData.serverTime, 'getSystemTime').mockImplementation(() => now)
})

function addView(dir: ScrollDir, innerSize: number) {
  const view = new QVScrollView()
  scene.addChild(view)
  view.initUI(SIZE, dir)
  const isVertical = dir === ScrollDir.vertical
  view.setInnerSize({
    width: isVertical ? SIZE.width : innerSize,
    height: isVertical ? innerSize : SIZE.height,
  })
  return view
}

/** Plays until the view rests, and gives every place on the way. */
function watch(view: QVScrollView, part: 'x' | 'y') {
  const places: number[] = []
  for (let frame = 0; frame < 100; frame++) {
    const before = view.getContentSp()[part]
    engine.step()
    const after = view.getContentSp()[part]
    if (after === before) break
    places.push(after)
  }
  return places
}

describe('a flick', () => {
  test.each([
    ['carries on for 19 frames, slower and slower', 10, 0, 19, 10 + 285],
    ['too slow to count stops at once', 1.6, 0, 0, 1.6],
    ['that ended in a rest stops at once', 10, 61, 0, 10],
  ])('%s', (_, move, rest, frames, distance) => {
    const view = addView(ScrollDir.vertical, 1000)
    view.jumpToTop()
    const ticks = countAlive().ticks
    const finger = new Finger().down(50, 50).move([50, 50 + move])
    now += rest
    finger.up(50, 50 + move)
    expect(watch(view, 'y')).toHaveLength(frames)
    expect(view.getContentSp().y + 900).toBeCloseTo(distance)
    expect(countAlive().ticks).toBe(ticks)
  })

  test('ends under the next finger, and where the content ends', () => {
    const view = addView(ScrollDir.vertical, 200)
    view.jumpToTop()
    new Finger().down(50, 50).move([50, 60]).up(50, 60)
    engine.step()
    const caught = view.getContentSp().y
    const finger = new Finger().down(50, 50)
    expect(watch(view, 'y')).toEqual([])
    expect(view.getContentSp().y).toBe(caught)
    finger.up(50, 50)

    new Finger().down(50, 50).move([50, 500]).up(50, 500)
    watch(view, 'y')
    expect(view.getContentSp().y).toBe(0)
  })
})

test('content that fits stays where it is unless the view says otherwise', () => {
  const view = addView(ScrollDir.vertical, 60)
  new Finger().down(50, 50).move([50, 70])
  expect(view.getContentSp().y).toBe(0)
  engine.touches.cancelAll()
  view.setCanScrollWhenLess(true)
  new Finger().down(50, 50).move([50, 70], [50, 140])
  expect(view.getContentSp().y).toBe(40)
})

test.each([
  [ScrollDir.vertical, 'y', 0, -300],
  [ScrollDir.vertical, 'y', 50, -150],
  [ScrollDir.vertical, 'y', 100, 0],
  [ScrollDir.vertical, 'y', 130, 0],
  [ScrollDir.horizontal, 'x', 0, 0],
  [ScrollDir.horizontal, 'x', 75, -225],
] as const)('direction %i jumps in %s to %i percent', (dir, part, percent, place) => {
  const view = addView(dir, 400)
  const listen = vi.fn()
  view.addEventListener(EventNames.UI_scrollView_scroll, listen, {})
  view.jumpToPercent(percent)
  expect(view.getContentSp()[part]).toBe(place)
  expect(listen).toHaveBeenCalledOnce()
})

describe('pages', () => {
  const pageView = { setPage: vi.fn() }
  let view: QVScrollView

  beforeEach(() => {
    // The third page is shorter than the others.
    view = addView(ScrollDir.horizontal, 350)
    const controller = new QVScrollPageController(view)
    controller.setPageLong(140)
    controller.setPageView(pageView)
    view.setMoveController(controller)
    vi.clearAllMocks()
  })

  const wipe = (distance: number) => {
    new Finger()
      .down(50, 50)
      .move([50 + distance, 50])
      .up(50 + distance, 50)
    const places = watch(view, 'x')
    return places.at(-1) ?? view.getContentSp().x
  }

  test('turn after a wipe of 100 points, roll back after less, and end with the content', () => {
    expect(wipe(-99)).toBe(0)
    expect(wipe(-100)).toBe(-140)
    expect(wipe(-120)).toBe(-250)
    expect(wipe(-120), 'there is no fourth').toBe(-250)
    expect(wipe(100)).toBe(-140)
    expect(pageView.setPage.mock.calls.flat()).toEqual([0, 1, 2, 2, 1])
  })

  test('leave nothing running', () => {
    const before = countAlive().ticks
    wipe(-120)
    wipe(-120)
    engine.step()
    expect(countAlive().ticks).toBe(before)
  })
})
