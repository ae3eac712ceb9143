import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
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

/** Plays until the view stands still, and returns its position in each frame. */
function recordPositions(view: QVScrollView, part: 'x' | 'y') {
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
    ['lets the view slow down over 19 frames', 10, 0, 19, 10 + 285],
    ['that is too slow has no effect', 1.6, 0, 0, 1.6],
    ['after which the finger rests has no effect', 10, 61, 0, 10],
  ])('%s', (_, move, rest, frames, distance) => {
    const view = addView(ScrollDir.vertical, 1000)
    view.jumpToTop()
    const ticks = countLiveObjects().ticks
    const finger = new Finger().down(50, 50).move([50, 50 + move])
    now += rest
    finger.up(50, 50 + move)
    expect(recordPositions(view, 'y')).toHaveLength(frames)
    expect(view.getContentSp().y + 900).toBeCloseTo(distance)
    expect(countLiveObjects().ticks).toBe(ticks)
  })

  test('is stopped by the next touch, and by the end of the content', () => {
    const view = addView(ScrollDir.vertical, 200)
    view.jumpToTop()
    new Finger().down(50, 50).move([50, 60]).up(50, 60)
    engine.step()
    const caught = view.getContentSp().y
    const finger = new Finger().down(50, 50)
    expect(recordPositions(view, 'y')).toEqual([])
    expect(view.getContentSp().y).toBe(caught)
    finger.up(50, 50)

    new Finger().down(50, 50).move([50, 500]).up(50, 500)
    recordPositions(view, 'y')
    expect(view.getContentSp().y).toBe(0)
  })
})

test('content that fits into the view cannot be dragged unless that is allowed', () => {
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
] as const)(
  'a view with scroll direction %i changes its %s position when it jumps to %i percent',
  (dir, part, percent, place) => {
    const view = addView(dir, 400)
    const listen = vi.fn()
    view.addEventListener(EventNames.UI_scrollView_scroll, listen, {})
    view.jumpToPercent(percent)
    expect(view.getContentSp()[part]).toBe(place)
    expect(listen).toHaveBeenCalledOnce()
  },
)

describe('the pages of a scroll view', () => {
  /** The page that the page indicator shows. */
  let shownPage: number
  const pageView = {
    setPage(page: number) {
      shownPage = page
    },
  }
  let view: QVScrollView
  let controller: QVScrollPageController

  beforeEach(() => {
    // The third page is shorter than the others.
    view = addView(ScrollDir.horizontal, 350)
    controller = new QVScrollPageController(view)
    controller.setPageLong(140)
    controller.setPageView(pageView)
    view.setMoveController(controller)
    shownPage = 0
  })

  const swipe = (distance: number) => {
    new Finger()
      .down(50, 50)
      .move([50 + distance, 50])
      .up(50 + distance, 50)
    const places = recordPositions(view, 'x')
    return [places.at(-1) ?? view.getContentSp().x, shownPage]
  }

  test('change after a swipe of 100 points, and roll back after a shorter one', () => {
    expect(swipe(-99)).toEqual([0, 0])
    expect(swipe(-100)).toEqual([-140, 1])
    expect(swipe(-120)).toEqual([-250, 2])
    expect(swipe(-120), 'there is no fourth').toEqual([-250, 2])
    expect(swipe(100)).toEqual([-140, 1])
  })

  test('follow the position of the content, even if the game moves or shrinks it', () => {
    swipe(-120)
    swipe(-120)
    view.jumpToLeft()
    expect([shownPage, ...swipe(-120)]).toEqual([0, -140, 1])
    swipe(-120)
    view.setInnerSize({ width: 280, height: 100 })
    view.moveDis(0, 0)
    expect([shownPage, ...swipe(100)]).toEqual([1, 0, 0])
  })

  test('change with each swipe, even while the view is still rolling', () => {
    view.setInnerSize({ width: 1000, height: 100 })
    controller.setPageLong(400)
    const flick = () => new Finger().down(80, 50).move([-30, 50]).up(-30, 50)
    flick()
    engine.step()
    flick()
    expect([recordPositions(view, 'x').at(-1), shownPage]).toEqual([-800, 2])
  })

  test('stop rolling when the game sets another scroll position', () => {
    new Finger().down(80, 50).move([-30, 50]).up(-30, 50)
    engine.step()
    view.jumpToLeft()
    expect([recordPositions(view, 'x'), shownPage]).toEqual([[], 0])
  })

  test('leave no frame handler running', () => {
    const before = countLiveObjects().ticks
    swipe(-120)
    swipe(-120)
    engine.step()
    expect(countLiveObjects().ticks).toBe(before)
  })
})
