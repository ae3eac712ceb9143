import { beforeEach, describe, expect, test, vi } from 'vitest'
import { engine } from './engine'
import { Node } from './Node'
import { Scene } from './Scene'
import type { TouchListener } from './touch'

const { touches } = engine
const POINT = { x: 5, y: 5 }
let log: string[] = []

/** Adds a node that logs the calls of its touch listener. */
function add(name: string, { swallow = true, takes = true, parent = engine.scene as Node, zOrder = 0 } = {}) {
  const node = new Node()
  parent.addChild(node, zOrder)
  const hear = (what: string) => () => {
    log.push(`${name} ${what}`)
  }
  const listener: TouchListener = {
    swallow,
    began: () => {
      log.push(`${name} began`)
      return takes
    },
    moved: hear('moved'),
    ended: hear('ended'),
    cancelled: hear('cancelled'),
    finished: hear('finished'),
  }
  touches.listen(node, listener)
  return { node, listener }
}

beforeEach(() => {
  engine.scene = new Scene()
  touches.endTapSeries()
  log = []
})

describe('a touch', () => {
  test('is offered to nodes from the top down until a listener swallows it', () => {
    add('bottom')
    add('middle')
    add('glass', { swallow: false })
    add('top', { takes: false, zOrder: 1 })
    touches.began(1, POINT)
    touches.moved(1, POINT)
    touches.ended(1, POINT)
    expect(log).toEqual([
      ...['top began', 'glass began', 'middle began'],
      ...['glass moved', 'middle moved', 'glass ended', 'middle ended', 'glass finished', 'middle finished'],
    ])
  })

  test('is not offered to children of a hidden node, nor to removed listeners', () => {
    const parent = new Node()
    engine.scene!.addChild(parent)
    const { node, listener } = add('child', { parent })
    parent.visible = false
    touches.began(1, POINT)
    parent.visible = true
    touches.unlisten(node, listener)
    touches.began(2, POINT)
    expect(log).toEqual([])
  })

  test.each([
    ['moves', 'leaves the scene', () => touches.moved(1, POINT)],
    ['does not move', 'leaves the scene', () => engine.step()],
    ['does not move', 'is hidden with its parent', () => engine.step()],
  ])('that %s is cancelled if its node %s, even if the node comes back', (_how, leaving, wait) => {
    const parent = new Node()
    engine.scene!.addChild(parent)
    const { node } = add('leaver', { parent })
    touches.began(1, POINT)
    if (leaving === 'leaves the scene') node.removeFromParent()
    else parent.visible = false
    wait()
    parent.addChild(node)
    parent.visible = true
    touches.ended(1, POINT)
    expect(log).toEqual(['leaver began', 'leaver cancelled', 'leaver finished'])
  })

  test('is cancelled if the system ends it, or if the same finger is pressed again', () => {
    add('node')
    touches.began(1, POINT)
    touches.began(1, POINT)
    touches.cancelAll()
    touches.ended(1, POINT)
    const life = ['node began', 'node cancelled', 'node finished']
    expect(log).toEqual([...life, ...life])
  })

  test('always ends with the callback "finished", even if a listener throws an error', () => {
    const { listener } = add('clumsy')
    listener.ended = vi.fn(() => {
      throw new Error('clumsy')
    })
    touches.began(1, POINT)
    expect(() => touches.ended(1, POINT)).toThrow('clumsy')
    expect(log).toEqual(['clumsy began', 'clumsy finished'])
  })
})

describe('a touch right after a tap that has closed a window', () => {
  const BESIDE = { x: 31, y: 5 }

  /** A tap closes a window above a joystick. Then the finger goes down again. */
  beforeEach(() => {
    add('joystick')
    const { node, listener } = add('window')
    listener.ended = () => node.removeFromParent()
    touches.began(1, POINT)
    touches.ended(1, POINT)
    log = []
    touches.began(1, POINT)
  })

  const wait = (steps: number) => {
    for (let i = 0; i < steps; i++) engine.step()
  }

  test('pushes the joystick as soon as the finger moves', () => {
    touches.moved(1, { x: 30, y: 5 })
    expect(log).toEqual([])
    touches.moved(1, BESIDE)
    expect(log).toEqual(['joystick began', 'joystick moved'])
  })

  test('presses what lies there if the finger stays down', () => {
    wait(17)
    expect(log).toEqual([])
    wait(1)
    touches.ended(1, POINT)
    expect(log).toEqual(['joystick began', 'joystick moved', 'joystick ended', 'joystick finished'])
  })

  test('presses nothing if the finger is lifted at once', () => {
    touches.ended(1, POINT)
    wait(20)
    expect(log).toEqual([])
  })

  test('presses nothing if the finger slips and is lifted at once', () => {
    touches.moved(1, BESIDE)
    touches.ended(1, BESIDE)
    expect(log).toEqual(['joystick began', 'joystick moved', 'joystick cancelled', 'joystick finished'])
  })

  test('presses nothing if the system cancels it', () => {
    touches.cancelAll()
    wait(20)
    expect(log).toEqual([])
  })

  test('reaches only what is still there', () => {
    for (const node of [...engine.scene!.children]) node.removeFromParent()
    add('map')
    touches.moved(1, BESIDE)
    expect(log).toEqual(['map began', 'map moved'])
  })

  test('presses nothing even if the other thumb taps in between', () => {
    touches.ended(1, POINT)
    touches.began(2, { x: 500, y: 5 })
    log = []
    touches.began(1, POINT)
    touches.ended(1, POINT)
    expect(log).toEqual([])
  })
})
