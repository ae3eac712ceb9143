import { beforeEach, describe, expect, test, vi } from 'vitest'
import { Finger } from '../../../tests/support/Finger'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { QVListView } from './QVListView'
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

/** Adds a button of 100 by 40 points at (200, 100), whose callbacks are recorded in `heard`. */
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
  test('clicks if it goes down and up on the same widget', () => {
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

  test('keeps its press while other fingers tap the same or another button', () => {
    // The first button is covered by the second, so it must not receive any touches.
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

  test('does not click if the system cancels its touch', () => {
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
  ])('that moves %i points on a list row clicks only up to 25 points', (distance, expected) => {
    addButton({ ignoreUpWhenMove: true })
    new Finger().down(200, 110).up(200 + distance, 110)
    expect(heard).toEqual(expected)
  })

  test('does not reach a widget that is hidden, switched off or disposed', () => {
    const [hidden, off, gone] = [addButton(), addButton(), addButton()]
    hidden.visible = false
    off.setTouchEnabled(false)
    gone.dispose()
    new Finger().tap(250, 120)
    expect(heard).toEqual([])
  })

  test.each<[string, (button: QVNode, panel: QVNode) => unknown]>([
    ['is removed', button => button.removeFromParent(false)],
    ['is disposed', button => button.dispose()],
    ['is hidden with its panel', (_, panel) => Object.assign(panel, { visible: false })],
    ['closes with its panel', (_, panel) => panel.dispose()],
  ])('ends its press exactly once when the pressed button %s', (_, leave) => {
    const panel = new QVNode()
    scene.addChild(panel)
    const button = panel.own(addButton({ parent: panel }))
    const finger = new Finger().down(250, 120)
    leave(button, panel)
    engine.step()
    expect(heard).toEqual(['down began 250', 'up cancelled 250'])
    finger.move([260, 120]).up(250, 120)
    expect(heard).toHaveLength(2)
  })

  test('does not stop the disposal of a panel if the up callback throws', () => {
    const print = vi.spyOn(facade, 'doPrintError').mockImplementation(() => {})
    const panel = new QVNode()
    scene.addChild(panel)
    const button = panel.addOwn(new QVNode())
    button.setContentSize(100, 100)
    const failure = new Error('clumsy')
    button.addListener({}, null, null, () => {
      throw failure
    })
    new Finger().down(50, 50)
    panel.dispose()
    expect([panel.parent, print.mock.calls]).toEqual([null, [[failure]]])
  })

  test('does not click a button that was disabled during the press', () => {
    const button = addButton()
    const finger = new Finger().down(250, 120)
    button.setTouchEnabled(false)
    finger.up(250, 120)
    expect(heard).toEqual(['down began 250', 'up cancelled 250'])
  })

  test('clicks the widget that it pressed, even if that has moved away since', () => {
    const [row, next] = [addButton({ isSwallow: false }), addButton({ isSwallow: false })]
    next.y = 60
    const finger = new Finger().down(210, 110)
    row.y = 500
    next.y = 100
    finger.up(210, 110)
    expect(heard).toEqual(['down began 210', 'up ended 210', 'click ended 210'])
  })

  test('darkens a button while lifting it would click', () => {
    const button = addButton()
    const finger = new Finger().down(250, 120)
    const looks = [button.isPressed]
    for (const x of [400, 260]) {
      finger.move([x, 120])
      looks.push(button.isPressed)
    }
    finger.up(260, 120)
    expect([...looks, button.isPressed]).toEqual([true, false, true, false])
  })

  test('finds a mirrored widget where it is drawn', () => {
    const button = addButton()
    button.scaleX = -0.5
    new Finger().tap(249, 120)
    new Finger().tap(151, 120)
    expect(heard).toEqual(['down began 151', 'up ended 151', 'click ended 151'])
  })
})

describe('a touch near small buttons', () => {
  /** Adds buttons of 10 by 10 points at these x positions, on a background that blocks touches. */
  function addSmallButtons(...places: readonly number[]) {
    const board = new QVNode()
    board.setContentSize(600, 400)
    board.blockTouches()
    scene.addChild(board)
    for (const x of places) {
      const button = new QVNode()
      button.setContentSize(10, 10)
      button.setPosition(x, 100)
      board.addChild(button)
      button.addListener({}, () => heard.push(String(x)))
    }
    return board
  }

  test.each([
    ['28 points beside a button', [100], 138, 105, ['100']],
    ['28 points above a button', [100], 105, 138, ['100']],
    ['29 points beside a button', [100], 139, 105, []],
    ['between two buttons', [100, 150], 131, 105, ['150']],
    ['on a button close to another one', [100, 120], 121, 105, ['120']],
  ])('clicks the nearest button within 28 points: %s', (_, places, x, y, expected) => {
    addSmallButtons(...places)
    new Finger().tap(x, y)
    expect(heard).toEqual(expected)
  })

  test('does not click covered buttons, or list rows that are scrolled out of view', () => {
    addSmallButtons(100)
    const list = new QVScrollView()
    scene.addChild(list)
    list.initUI({ width: 300, height: 90 }, ScrollDir.vertical)
    list.setInnerSize({ width: 300, height: 500 })
    const row = new QVNode()
    row.setContentSize(300, 30)
    row.y = 95
    list.addContent(row)
    row.addListener({}, () => heard.push('row'), null, null, null, false, true)
    new Finger().tap(105, 88)
    expect(heard).toEqual([])
    row.y = 80
    new Finger().tap(105, 75)
    expect(heard).toEqual(['row'])
  })
})

test('on the desktop build a click handler that throws does not stop the others', () => {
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

test('quick taps on a row that disappears do not hit the next row', () => {
  let now = 0
  engine.now = () => now
  const list = new QVListView()
  scene.addChild(list)
  list.initUI({ width: 300, height: 120 }, ScrollDir.vertical)
  for (let i = 0; i < 4; i++) {
    const row = new QVNode()
    row.setContentSize(300, 60)
    list.pushBackItem(row)
    row.addListener(
      {},
      () => {
        heard.push(String(i))
        list.removeItem(list.getItems().indexOf(row))
      },
      null,
      null,
      null,
      false,
      true,
    )
  }
  engine.step()
  const finger = new Finger()
  for (let i = 0; i < 5; i++) {
    finger.tap(50, 100)
    now += 200
    engine.step()
  }
  expect(heard).toEqual(['0'])
  now += 300
  finger.tap(50, 100)
  expect(heard).toEqual(['0', '1'])
  // Slower taps press each row that moves up.
  for (let i = 0; i < 2; i++) {
    now += 250
    engine.step()
    finger.tap(50, 100)
  }
  expect(heard).toEqual(['0', '1', '2', '3'])
})

describe('quick taps on one spot', () => {
  let now = 0
  let finger: Finger

  /** Taps several times, every 200 milliseconds. */
  const tap = (times: number) => {
    for (let i = 0; i < times; i++) {
      finger.tap(250, 120)
      now += 200
    }
  }

  beforeEach(() => {
    now = 0
    engine.now = () => now
    finger = new Finger()
    finger.tap(250, 120)
  })

  test('do not hit a window that has just opened there', () => {
    addButton()
    tap(2)
    expect(heard).toEqual([])
    tap(1)
    expect(heard).toContain('click ended 250')
  })

  test.each([
    ['first', 1],
    ['third', 3],
  ])('of which the %s closes a window do not hit the button behind it', (_which, closingTap) => {
    addButton()
    now += 1000
    const window = new QVNode()
    window.setContentSize(500, 300)
    scene.addChild(window)
    let taps = 0
    window.addListener({}, () => ++taps === closingTap && window.dispose())
    tap(closingTap + 1)
    expect(heard).toEqual([])
    tap(1)
    expect(heard).toContain('click ended 250')
  })

  test('do not answer a question that has opened there, until the player pauses', () => {
    const question = Object.assign(new QVNode(), { isQuestion: true })
    scene.addChild(question)
    addButton({ parent: question })
    tap(5)
    expect(heard).toEqual([])
    now += 300
    tap(1)
    expect(heard).toContain('click ended 250')
  })

  test('do not answer a question that was hidden behind the one they have answered', () => {
    const question = Object.assign(new QVNode(), { isQuestion: true, visible: false })
    const answered = Object.assign(new QVNode(), { isQuestion: true })
    for (const each of [question, answered]) scene.addChild(each)
    addButton({ parent: question })
    answered.setContentSize(500, 300)
    answered.addListener({}, () => {
      answered.dispose()
      question.visible = true
    })
    now += 1000
    tap(5)
    expect([question.visible, heard]).toEqual([true, []])
  })

  test('do not answer a question below the congratulation that they have closed', () => {
    const question = Object.assign(new QVNode(), { isQuestion: true })
    const congratulation = new QVNode()
    for (const each of [question, congratulation]) scene.addChild(each)
    addButton({ parent: question })
    congratulation.setContentSize(500, 300)
    congratulation.addListener({}, () => congratulation.dispose())
    now += 1000
    tap(5)
    expect([congratulation.isDisposed, heard]).toEqual([true, []])
  })

  test('answer a question that was open before them, even if the first one missed the button', () => {
    const question = Object.assign(new QVNode(), { isQuestion: true })
    scene.addChild(question)
    addButton({ parent: question })
    now += 1000
    finger.tap(250, 160)
    expect(heard).toEqual([])
    now += 200
    finger.tap(250, 130)
    expect(heard).toContain('click ended 250')
  })
})

test('a list row receives touches in its visible part, and can be used to drag the list', () => {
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
