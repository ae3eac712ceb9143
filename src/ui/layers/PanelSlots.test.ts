import { beforeEach, expect, test } from 'vitest'
import { makeRoots } from '../../../tests/support/roots'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { QVNode } from '../widgets/QVNode'
import { QVPanel } from '../widgets/QVPanel'
import { PanelSlots } from './PanelSlots'

class Letter extends QVPanel {
  constructor(readonly text: string) {
    super()
    if (text === '') this.dispose()
  }
}
class Badge extends QVNode {}

let slots: PanelSlots

beforeEach(() => {
  makeRoots()
  slots = new PanelSlots()
})

test('a panel cannot be opened twice, but again after it was closed in any way', () => {
  const first = slots.show(Letter, 'a')
  expect([slots.show(Letter, 'b'), slots.get(Letter)]).toEqual([first, first])
  first!.dispose()
  expect(slots.get(Letter)).toBeNull()
  const second = slots.show(Letter, 'c')!
  expect([second.text, second.parent]).toEqual(['c', facade.layerManager.panelLayer])
  slots.close(Letter)
  expect([second.isDisposed, slots.get(Letter)]).toEqual([true, null])
})

test('opening a panel while the previous one is closing creates a new one', () => {
  const first = slots.show(Letter, 'a')
  let second: Letter | null = null
  const reopen = () => {
    second ??= slots.show(Letter, 'b')
  }
  facade.dispatcher.addEventListener(EventNames.global_panelClose, reopen, slots)
  first!.dispose()
  expect([second!.text, slots.get(Letter)]).toEqual(['b', second])
})

test('a panel that disposes itself in its constructor is not opened', () => {
  expect([slots.show(Letter, ''), slots.get(Letter)]).toEqual([null, null])
  expect(facade.layerManager.panelLayer.children).toHaveLength(0)
})

test('a view in another layer has its own position, and closes with all others', () => {
  const { topLayer } = facade.layerManager
  const badge = slots.showAt({ x: 5, y: 7, layer: topLayer }, Badge)!
  slots.showAt({ x: 1, y: 1, layer: topLayer }, Badge)
  expect([badge.parent, badge.getPosition(), topLayer.children.length]).toEqual([topLayer, { x: 5, y: 7 }, 1])
  slots.closeAll()
  expect([badge.isDisposed, slots.get(Badge)]).toEqual([true, null])
})

test('opening a panel has no effect if no feature provides its name', () => {
  expect(slots.show('KuozhanGiftPanel')).toBeNull()
})
