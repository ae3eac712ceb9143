import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { fadeTo } from './actions'
import { ClippingNode } from './ClippingNode'
import { engine, STEP } from './engine'
import { countReferences, Node } from './Node'
import { setReporter } from './report'
import { Scene } from './Scene'

const reporter = vi.fn()

function make(name: string, width = 0, height = 0) {
  const node = new Node()
  node.name = name
  node.setContentSize(width, height)
  return node
}

const namesOf = (node: Node) => node.children.map(child => child.name).join('')

beforeEach(() => {
  engine.scene = new Scene()
  reporter.mockClear()
  setReporter(reporter)
})

afterEach(() => {
  engine.scene = null
  setReporter(message => console.warn(message))
})

describe('children of a node', () => {
  test('are drawn by z-order, and if it is equal, in the order in which they were added', () => {
    const parent = new Node()
    for (const name of ['a', 'b', 'c']) parent.addChild(make(name))
    parent.addChild(make('d'), -1)
    expect(namesOf(parent)).toBe('dabc')
    parent.getChildByName('a')!.zOrder = 1
    expect(namesOf(parent)).toBe('dbca')
    const b = parent.getChildByName('b')!
    b.zOrder = 1
    expect(namesOf(parent), 'b was added after a').toBe('dcab')
    parent.addChild(b)
    expect(namesOf(parent), 'a node without a new z-order keeps its own').toBe('dcab')
  })

  test('keep their actions when they get another parent, and lose them when they are removed', () => {
    const [first, second] = [new Node(), new Node()]
    engine.scene!.addChild(first)
    engine.scene!.addChild(second)
    const child = new Node()
    first.addChild(child)
    child.runAction(fadeTo(1, 195))
    for (let i = 0; i < 30; i++) engine.step()
    second.addChild(child)
    for (let i = 0; i < 15; i++) engine.step()
    expect(child.opacity).toBeCloseTo(210)
    expect(first.children).toEqual([])
    child.removeFromParent()
    second.addChild(child)
    engine.step()
    expect(child.opacity).toBeCloseTo(210)
  })

  test('cannot be undefined or the ancestor of their parent: such calls are only reported', () => {
    const parent = new Node()
    const child = new Node()
    parent.addChild(child)
    parent.addChild(undefined as unknown as Node)
    expect(reporter).toHaveBeenLastCalledWith('addChild方法，子对象为空')
    child.addChild(parent)
    expect(reporter).toHaveBeenCalledTimes(2)
    expect(parent.children).toEqual([child])
  })

  test('leave their parent when the last reference to them is released', () => {
    const before = countReferences()
    const parent = new Node()
    const child = new Node()
    child.retain()
    child.retain()
    parent.addChild(child)
    child.release()
    expect(child.parent).toBe(parent)
    child.release()
    expect(child.parent).toBeNull()
    child.release()
    expect(countReferences()).toBe(before)
  })
})

describe('coordinates', () => {
  test('the positions of children count from the lower left corner, wherever the anchor lies', () => {
    const parent = make('parent', 100, 50)
    parent.setAnchorPoint(0.5, 1)
    parent.setPosition(200, 300)
    const child = make('child', 10, 10)
    child.setPosition(30, 20)
    parent.addChild(child)
    expect(child.toScene({ x: 0, y: 0 })).toEqual({ x: 180, y: 270 })
    parent.setScale(-1, 2)
    expect(child.toScene({ x: 0, y: 0 })).toEqual({ x: 220, y: 240 })
    expect(child.fromScene({ x: 210, y: 260 })).toEqual({ x: 10, y: 10 })
    expect(parent.getBoundingBox()).toEqual({ x: 150, y: 200, width: 100, height: 100 })
  })

  test('a positive rotation is clockwise', () => {
    const node = new Node()
    node.rotation = 90
    const { x, y } = node.toScene({ x: 10, y: 0 })
    expect(x).toBeCloseTo(0)
    expect(y).toBeCloseTo(-10)
    expect(node.rotation).toBeCloseTo(90)
  })

  test('a point of a node is visible unless a parent is hidden or clips it off', () => {
    const view = new ClippingNode()
    view.setContentSize(100, 100)
    const row = make('row', 100, 40)
    row.setPosition(0, 80)
    view.addChild(row)
    expect(row.isVisibleAt({ x: 50, y: 90 })).toBe(true)
    expect(row.isVisibleAt({ x: 50, y: 110 }), 'outside of the list').toBe(false)
    expect(row.isVisibleAt({ x: 50, y: 70 }), 'beside the row').toBe(false)
    view.visible = false
    expect(row.isVisibleAt({ x: 50, y: 90 })).toBe(false)
  })
})

test('a scheduled callback runs once per step, with the duration of the step', () => {
  const step = vi.fn()
  const { scene } = engine
  scene!.schedule(step)
  scene!.schedule(step)
  engine.step()
  expect(step.mock.calls).toEqual([[STEP]])
  scene!.unschedule(step)
  engine.step()
  expect(step).toHaveBeenCalledTimes(1)
})
