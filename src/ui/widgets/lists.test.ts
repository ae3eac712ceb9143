import { beforeEach, describe, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { Node } from '../../engine/Node'
import { QVListView } from './QVListView'
import { QVNode } from './QVNode'
import { QVScrollPageController } from './QVScrollPageController'
import { QVTileContainer } from './QVTileContainer'
import { ScrollDir } from './ScrollDir'

let scene: Node

beforeEach(() => {
  scene = makeRoots().scene
})

function makeRow(name: string, width: number, height: number) {
  const row = new QVNode()
  row.name = name
  row.setContentSize(width, height)
  return row
}

function play(frames: number) {
  for (let i = 0; i < frames; i++) engine.step()
}

describe('a list of rows', () => {
  function addList(dir: ScrollDir) {
    const list = new QVListView()
    list.initUI({ width: 100, height: 100 }, dir)
    list.setItemsMargin(10)
    scene.addChild(list)
    return list
  }

  test('places its rows from the top, also if there are only a few', () => {
    const list = addList(ScrollDir.vertical)
    const rows = ['a', 'b', 'c'].map((name, i) => makeRow(name, 50, 10 * (i + 1)))
    list.pushBackItem(rows[0]!)
    list.pushBackItem(rows[2]!)
    list.insertCustomItem(rows[1]!, 1)
    play(1)
    const tops = () => list.getItems().map(row => row.toScene({ x: 0, y: row.height }).y)
    expect(tops()).toEqual([90, 70, 40])

    list.removeItem(7)
    list.removeItem(0)
    list.removeLastItem()
    play(1)
    expect([tops(), rows[0]!.parent, rows[2]!.parent]).toEqual([[90], null, null])
  })

  test('can be horizontal, and keeps its scroll position until it is reset', () => {
    const list = addList(ScrollDir.horizontal)
    for (const name of ['a', 'b', 'c']) list.pushBackItem(makeRow(name, 50, 50))
    play(1)
    expect(list.getItems().map(row => row.x)).toEqual([10, 70, 130])
    list.jumpToRight()
    list.pushBackItem(makeRow('d', 50, 50))
    play(1)
    expect(list.getContentSp().x).toBe(-90)
    list.resetPos()
    play(1)
    expect(list.getContentSp().x).toBe(0)
  })
})

describe('a list that changes while the player reads it', () => {
  let list: QVListView
  let names: number

  beforeEach(() => {
    names = 0
    list = new QVListView()
    list.initUI({ width: 100, height: 100 }, ScrollDir.vertical)
    scene.addChild(list)
  })

  const add = (index = list.getItems().length) => {
    const row = makeRow(String(names++), 100, 30)
    list.insertCustomItem(row, index)
    return row
  }
  const fill = (count: number) => {
    for (let i = 0; i < count; i++) add()
    play(1)
  }
  /** The rows in view from top to bottom, each as "name:distance", with the distance from the view's upper edge. */
  const seen = () =>
    list
      .getItems()
      .map(row => [row.name, 100 - row.toScene({ x: 0, y: row.height }).y] as const)
      .filter(([, top]) => top > -30 && top < 100)
      .map(([name, top]) => `${name}:${top}`)

  test('shows the remaining rows after most of them were removed', () => {
    fill(12)
    list.jumpToBottom()
    expect(seen()).toEqual(['8:-20', '9:10', '10:40', '11:70'])
    for (let i = 0; i < 9; i++) list.removeItem(3)
    play(1)
    expect(seen()).toEqual(['0:0', '1:30', '2:60'])
    list.removeAllItems()
    fill(2)
    expect(seen()).toEqual(['12:0', '13:30'])
  })

  test('stops scrolling after a flick when it is filled again', () => {
    fill(30)
    list.jumpToBottom()
    new Finger().down(50, 90).move([50, 50]).up(50, 50)
    play(3)
    list.removeAllItems()
    fill(2)
    play(30)
    expect(seen()).toEqual(['30:0', '31:30'])
  })

  test('stays at its start while rows are added, and places each before it is drawn', () => {
    const rows: Node[] = []
    const target = {}
    // The row is added in a tick, after which the list must still place it before the frame is drawn.
    facade.ticker.addTick(() => rows.push(add()), target)
    for (let frame = 1; frame <= 8; frame++) {
      engine.step()
      expect(rows.map(row => 100 - row.toScene({ x: 0, y: 30 }).y)).toEqual(rows.map((_, i) => 30 * i))
    }
  })

  test.each([
    ['row above them is removed', () => list.removeItem(0), ['4:-10', '5:20', '6:50', '7:80']],
    ['row above them is added', () => add(0), ['4:-10', '5:20', '6:50', '7:80']],
    ['of them is removed', () => list.removeItem(5), ['4:-10', '6:20', '7:50', '8:80']],
    ['at the edge is removed', () => list.removeItem(4), ['5:-10', '6:20', '7:50', '8:80']],
  ])('keeps the rows in view in their position when one %s', (_, change, expected) => {
    fill(12)
    list.moveDis(0, 130)
    expect(seen()).toEqual(['4:-10', '5:20', '6:50', '7:80'])
    change()
    play(1)
    expect(seen()).toEqual(expected)
  })
})

describe('the cells of a long grid', () => {
  const data = Array.from({ length: 1000 }, (_, i) => i)
  let made: string[]
  let rows: readonly number[]
  let list: QVTileContainer<QVNode>

  beforeEach(() => {
    made = []
    rows = data
    list = new QVTileContainer()
    list.initUI({ width: 400, height: 300 }, ScrollDir.vertical)
    scene.addChild(list)
    list.setCallbacks(
      index => {
        if (rows[index] === undefined) return null
        made.push(String(rows[index]))
        return makeRow(String(rows[index]), 90, 50)
      },
      index => rows[index] ?? -1,
      {},
    )
    list.setFormat(4, rows.length, { width: 90, height: 50 }, 10, 10, true)
  })

  /** The names of all cells on the screen, row by row. */
  const seen = () =>
    [...list.getContentSp().children]
      .sort((one, other) => other.y - one.y || one.x - other.x)
      .map(({ name }) => name)

  const names = (from: number, to: number) => data.slice(from, to).map(String)

  test('are created one per frame, and only in view', () => {
    play(2)
    expect(seen()).toEqual(['0'])
    play(100)
    expect(seen(), 'five rows in view and one more').toEqual(names(0, 24))
    const { x, y } = list.getItemByIndex(5)!.toScene({ x: 0, y: 0 })
    expect([x, y]).toEqual([110, 180])
  })

  test('scroll with the finger, and are kept after they leave the view', () => {
    play(40)
    new Finger().down(50, 50).move([50, 290], [50, 650]).up(50, 650)
    play(100)
    const top = Math.floor((list.getInnerSize().height + list.getContentSp().y - 300) / 60)
    expect(seen()).toEqual(names(top * 4, top * 4 + 24))
    expect(made.length).toBeLessThan(100)
    const before = made.length
    list.jumpToPercent(0)
    play(40)
    expect([seen(), made.length]).toEqual([names(0, 24), before])
  })

  test('already exist when slow dragging brings them into view', () => {
    play(40)
    const finger = new Finger().down(50, 50)
    for (let y = 54; y < 600; y += 4) {
      finger.move([50, y])
      play(1)
      const { y: place, height } = list.getContentSp()
      const first = Math.floor((height + place - 300) / 60)
      const last = Math.ceil((height + place) / 60)
      const inView = data.slice(first * 4, last * 4)
      expect(inView.filter(i => !list.getItemByIndex(i)?.parent)).toEqual([])
    }
  })

  test('disappear when they are removed from the data', () => {
    play(40)
    rows = [3, 2000]
    list.setFormat(4, rows.length, { width: 90, height: 50 }, 10, 10)
    play(10)
    expect(seen()).toEqual(['3', '2000'])
    rows = []
    list.setFormat(4, 0, { width: 90, height: 50 }, 10, 10)
    play(10)
    expect(seen()).toEqual([])
  })

  test('are created again after they were removed by their id', () => {
    play(40)
    const old = list.getItemById(7)
    list.removeItemById(7)
    play(40)
    expect(seen()).toEqual(names(0, 24))
    expect(list.getItemById(7)).not.toBe(old)
    expect(made.filter(name => name === '7')).toHaveLength(2)
  })

  test('keep their position when cells are added or removed at the end', () => {
    play(40)
    list.moveDis(0, 120)
    play(40)
    for (const count of [1000, 900, 48]) {
      list.setFormat(4, count, { width: 90, height: 50 }, 10, 10)
      play(40)
      expect(seen()).toEqual(names(8, 32))
    }
    list.setFormat(4, 24, { width: 90, height: 50 }, 10, 10)
    play(40)
    expect(seen(), 'as far down as there is something').toEqual(names(4, 24))
  })

  test('that already exist are visible in the next frame, wherever the grid is scrolled', () => {
    play(40)
    for (const wait of [0, 1, 2, 3, 4, 5, 6]) {
      list.jumpToPercent(100)
      play(30)
      expect(seen()).toEqual(names(980, 1000))
      play(wait)
      list.jumpToTop()
      play(1)
      expect(seen()).toEqual(names(0, 24))
    }
    rows = data.filter(i => i !== 5)
    list.setFormat(4, rows.length, { width: 90, height: 50 }, 10, 10)
    play(1)
    expect(seen()).toEqual([...names(0, 5), ...names(6, 24)])
    play(1)
    expect(seen()).toEqual([...names(0, 5), ...names(6, 25)])
  })

  test('are also created if the grid is filled again every few frames', () => {
    for (let i = 0; i < 12; i++) {
      list.setFormat(4, rows.length, { width: 90, height: 50 }, 10, 10)
      play(3)
    }
    expect(seen()).toEqual(names(0, 24))
  })

  test('can form pages, whose indicator is still right after they are filled again', () => {
    const pages = new QVTileContainer()
    pages.initUI({ width: 400, height: 100 }, ScrollDir.horizontal)
    scene.addChild(pages)
    pages.setCallbacks(
      i => makeRow(String(i), 90, 50),
      i => i,
      {},
    )
    let lit = -1
    const dots = {
      setPage(page: number) {
        lit = page
      },
    }
    const controller = new QVScrollPageController(pages)
    controller.setPageLong(405)
    controller.setPageView(dots)
    pages.setMoveController(controller)
    const fill = (count: number, isReset = false) => {
      pages.setFormat(1, count, { width: 90, height: 50 }, 10, 10, isReset)
      // Many panels reset their page indicator when they fill the list.
      dots.setPage(0)
      play(1)
      return lit
    }
    fill(16)
    controller.setPage(3)
    play(60)
    expect([fill(16), fill(12), fill(12, true)]).toEqual([3, 2, 0])
  })

  test('leak no objects when the grid is disposed', () => {
    play(40)
    list.dispose()
    play(1)
    const before = countLiveObjects()
    const another = new QVTileContainer()
    another.initUI({ width: 400, height: 300 }, ScrollDir.horizontal)
    scene.addChild(another)
    another.setCallbacks(
      index => makeRow(String(index), 90, 50),
      index => index,
      {},
    )
    another.setFormat(3, 90, { width: 90, height: 50 }, 10, 10)
    play(10)
    expect(another.getItemByIndex(1)!.y, 'columns fill from the top').toBe(70)
    another.dispose()
    play(1)
    expect(countLiveObjects()).toEqual(before)
  })
})
