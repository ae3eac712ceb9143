import { beforeEach, describe, expect, test, vi } from 'vitest'
import { countLiveObjects, listLeaks } from '../../../tests/support/countLiveObjects'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import { Node } from '../../engine/Node'
import { QVImageView } from '../widgets/QVImageView'
import { QVNode } from '../widgets/QVNode'
import { QVPanel } from '../widgets/QVPanel'
import type { LayerManager } from './LayerManager'

let layers: LayerManager
const closed = vi.fn()

/** A panel that closes with a touch on its mask. */
class TestPanel extends QVPanel {
  constructor(name: string, modeValue: number) {
    super()
    this.name = name
    this.modeValue = modeValue
    this.setContentSize(201, 100)
  }

  override hideFormContainer() {
    closed(this.name)
    this.dispose()
  }
}

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  layers = facade.layerManager
  closed.mockClear()
})

function show(name: string, modeValue: number) {
  const panel = new TestPanel(name, modeValue)
  layers.showPanel(panel)
  return panel
}

/** The names of the open panels from bottom to top. A number stands for the mask, with its opacity. */
const stack = () =>
  layers.panelLayer.children.map(node => (node instanceof QVImageView ? node.opacity : node.name))

describe('open panels', () => {
  test('have one mask, right below the topmost modal panel', () => {
    show('A', 100)
    show('B', -1)
    const panel = show('C', 0)
    show('D', -1)
    expect(stack()).toEqual(['A', 'B', 0, 'C', 'D'])
    panel.dispose()
    expect(stack()).toEqual([100, 'A', 'B', 'D'])
    layers.panelLayer.getChildByName<TestPanel>('A')!.dispose()
    expect(stack()).toEqual(['B', 'D'])
  })

  test('are centred at whole points, unless they have their own position', () => {
    const panel = show('A', 0)
    expect([panel.x, panel.y]).toEqual([Math.floor((gameData.winWidth - 201) / 2), 270])
    const other = new TestPanel('B', 0)
    other.setPosition(5, 6)
    layers.showPanel(other, false)
    expect([other.x, other.y]).toEqual([5, 6])
  })

  test('cannot be opened twice', () => {
    const panel = show('A', 0)
    layers.showPanel(panel)
    expect(stack()).toEqual([0, 'A'])
    const elsewhere = new TestPanel('B', 0)
    layers.topLayer.addChild(elsewhere)
    layers.showPanel(elsewhere)
    layers.showPanel(new QVNode() as QVPanel)
    expect(stack()).toEqual([0, 'A'])
  })

  test('send one event when they are disposed, and cannot be opened again', () => {
    const heard = recordEvents(facade.dispatcher, 'global_panelClose')
    const panel = new TestPanel('A', 0)
    const closeAgain = () => {
      panel.dispose()
      layers.showPanel(panel)
    }
    facade.dispatcher.addEventListener(EventNames.global_panelClose, closeAgain, {})
    panel.dispose()
    layers.showPanel(panel)
    expect([heard, stack()]).toEqual([[['global_panelClose', panel]], []])
  })

  test('receive touches on the mask only if they are the topmost modal panel', () => {
    const below = vi.fn()
    const button = new QVNode()
    button.setContentSize(50, 50)
    button.addListener({}, below)
    layers.mainMenuLayer.addChild(button)
    show('A', 0)
    show('B', 0)
    show('C', -1)
    new Finger().press(button)
    expect([closed.mock.calls, below.mock.calls]).toEqual([[['B']], []])
    new Finger().press(button)
    new Finger().press(button)
    expect([closed.mock.calls, below.mock.calls.length]).toEqual([[['B'], ['A']], 1])
  })

  test('are not closed by the second tap of the double tap that opened them', () => {
    let now = 0
    vi.spyOn(engine, 'now').mockImplementation(() => now)
    const button = new QVNode()
    button.setContentSize(50, 50)
    button.addListener({}, () => show('B', 0))
    show('A', 0).addChild(button)
    const finger = new Finger()
    for (now = 1000; now < 1400; now += 200) finger.press(button)
    expect(closed).not.toHaveBeenCalled()
    now += 400
    finger.press(button)
    expect(closed).toHaveBeenCalledWith('B')
  })

  test('are all closed from bottom to top, even if one of them closes another', () => {
    const before = countLiveObjects()
    const panels = [show('A', 100), show('B', 0), show('C', 150)]
    const heard = recordEvents(facade.dispatcher, 'global_panelClose')
    // The first panel closes the second one.
    facade.dispatcher.addEventListener(100004, ({ data }) => data === panels[0] && panels[1]!.dispose(), {})
    layers.closeAllPanels()
    expect(heard.map(([, panel]) => (panel as Node).name)).toEqual(['B', 'A', 'C'])
    expect(stack()).toEqual([])
    engine.step()
    expect(listLeaks(before)).toEqual([
      'a listener of Array for global_panelClose of EventDispatcher',
      'a listener of Object for global_panelClose of EventDispatcher',
    ])
  })
})

test('all layers of the world move and hide together, but not the panels', () => {
  layers.setPos({ x: -30, y: 40 })
  layers.hideBack()
  const { mapLayer, mapEffContainer, sceneObjLayer, effectLayer, effect3DContainer } = layers
  for (const layer of [mapLayer, mapEffContainer, sceneObjLayer, effectLayer, effect3DContainer]) {
    expect([layer.x, layer.y, layer.visible]).toEqual([-30, 40, false])
  }
  expect([layers.mainMenuLayer.x, layers.mainMenuLayer.visible]).toEqual([0, false])
  expect([layers.panelLayer.x, layers.topLayer.visible]).toEqual([0, true])
  const other = {}
  layers.hideBack(other)
  layers.showBack()
  expect(mapLayer.visible, 'another window covers it').toBe(false)
  layers.showBack(other)
  expect([mapLayer.visible, layers.mainMenuLayer.visible]).toEqual([true, true])
})

test('effects of the same type and picture have the same parent', () => {
  const weapon = layers.getBatchNodeByType('sword.png', 4)
  expect(layers.getBatchNodeByType('sword.png', 4)).toBe(weapon)
  expect(weapon.parent).toBe(layers.weaponContainer)
  expect(layers.getBatchNodeByType('sword.png', 5).parent).toBe(layers.behitEffectContainer)
  expect(layers.getBatchNodeByType('sword.png', 77).parent).toBe(layers.footContainer)
})

test('the NPC panel is created once and reused', () => {
  const made = vi.fn()
  class FakeNpcPanel extends Node {
    setNpcId(npcId: number) {
      made(npcId)
      if (npcId === 7) layers.hideNpcPanel()
    }

    hide() {
      this.removeFromParent()
    }
  }
  facade.panels.add({ NpcPanel: FakeNpcPanel as never })
  layers.showNpcPanel(3)
  const [panel] = layers.topLayer.children
  expect([panel!.x, panel!.y]).toEqual([5, 35])
  layers.showNpcPanel(7)
  expect(layers.topLayer.children).toHaveLength(0)
  layers.showNpcPanel(4)
  expect(layers.topLayer.children).toEqual([panel])
  expect(made.mock.calls.flat()).toEqual([3, 7, 4])
})
