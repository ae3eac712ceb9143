import { beforeEach, describe, expect, test, vi } from 'vitest'
import { Finger } from '../../../tests/support/Finger'
import { makeRoots } from '../../../tests/support/roots'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { QVNode } from './QVNode'
import { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'
import { TouchPhase } from './TouchPhase'

const PHASES = Object.fromEntries(Object.entries(TouchPhase).map(([name, phase]) => [phase, name]))

let scene: Node
let heard: string[]

beforeEach(() => {
  scene = makeRoots().scene
  heard = []
})

/** A button of 100 by 40 at (200, 100) that tells what it hears. */
function addButton({ parent = scene, isSwallow = true, ignoreUpWhenMove = false } = {}) {
  const button = new QVNode()
  button.setContentSize(100, 40)
  button.setPosition(200, 100)
  parent.addChild(button)
  const hear =
    (what: string) =>
    (_button: Node, phase: TouchPhase, { x }: Readonly<Point>) => {
      heard.push(`${what} ${PHASES[phase]} ${x}`)
    }
  button.addListener({}, hear('click'), hear('down'), hear('up'), hear('move'), isSwallow, ignoreUpWhenMove)
  return button
}

describe('a finger', () => {
  test('clicks where it goes down and up on the same widget', () => {
    addButton()
    new Finger().down(200, 100).move([500, 500]).up(300, 140)
    const finger = new Finger().down(250, 120)
    finger.up(301, 120)
    new Finger().down(199, 120).up(250, 120)
    expect(heard).toEqual([
      ...['down began 200', 'move cancelled 500', 'up ended 300', 'click ended 300'],
      ...['down began 250', 'up cancelled 301'],
    ])
  })

  test('that holds one control is not disturbed by others that tap elsewhere or on the same one', () => {
    // The lower of the two hears none of them.
    addButton()
    addButton()
    const other = addButton()
    other.setPosition(400, 100)
    const holding = new Finger().down(210, 110)
    new Finger().tap(450, 110)
    new Finger().tap(280, 110)
    new Finger().tap(900, 600)
    holding.move([220, 110]).up(230, 110)
    expect(heard).toEqual([
      'down began 210',
      ...['down began 450', 'up ended 450', 'click ended 450'],
      ...['move cancelled 220', 'up ended 230', 'click ended 230'],
    ])
  })

  test('that the system takes away gives no click, and the next one is heard', () => {
    addButton()
    new Finger().down(210, 110)
    engine.touches.cancelAll()
    new Finger().tap(210, 110)
    expect(heard).toEqual([
      'down began 210',
      'up cancelled 210',
      'down began 210',
      'up ended 210',
      'click ended 210',
    ])
  })

  test.each([
    [25, ['down began 200', 'up ended 225', 'click ended 225']],
    [26, ['down began 200']],
  ])('may stray %i points on a row of a list', (distance, expected) => {
    addButton({ ignoreUpWhenMove: true })
    new Finger().down(200, 110).up(200 + distance, 110)
    expect(heard).toEqual(expected)
  })

  test('does not reach a widget that is hidden, switched off or disposed, also while it is down', () => {
    const [hidden, off, gone] = [addButton(), addButton(), addButton()]
    const finger = new Finger().down(250, 120)
    hidden.visible = false
    off.setTouchEnabled(false)
    gone.dispose()
    finger.up(250, 120)
    new Finger().tap(250, 120)
    expect(heard).toEqual(['down began 250'])
  })

  test('finds a mirrored widget where it is drawn', () => {
    const button = addButton()
    button.scaleX = -0.5
    new Finger().tap(249, 120)
    new Finger().tap(151, 120)
    expect(heard).toEqual(['down began 151', 'up ended 151', 'click ended 151'])
  })
})

test('on the desktop build a widget that fails is named, and the others hear the touch', () => {
  const roots = makeRoots({ isWin: true })
  scene = roots.scene
  const print = vi.spyOn(roots.scene, 'printError').mockImplementation(() => {})
  addButton()
  const failure = new Error('clumsy')
  const glass = new QVNode()
  glass.setContentSize(1000, 640)
  scene.addChild(glass)
  const fail = () => {
    throw failure
  }
  glass.addListener({}, fail, null, null, null, false)
  new Finger().tap(250, 120)
  expect(heard).toContain('click ended 250')
  expect(print).toHaveBeenCalledWith(failure)
})

test('a row takes touches only where the list shows it, and lets the list be dragged from it', () => {
  const list = new QVScrollView()
  scene.addChild(list)
  list.initUI({ width: 300, height: 120 }, ScrollDir.vertical)
  list.setInnerSize({ width: 300, height: 500 })
  const row = addButton({ parent: list.getContentSp(), isSwallow: false, ignoreUpWhenMove: true })
  new Finger().tap(250, 121)
  expect(heard, 'above the view').toEqual([])
  new Finger().tap(250, 119)
  expect(heard).toHaveLength(3)
  new Finger().down(250, 119).move([250, 100]).up(250, 100)
  expect(list.getContentSp().y).toBe(-19)
  row.dispose()
  list.dispose()
})
