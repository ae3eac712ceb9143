import { beforeEach, expect, test, vi } from 'vitest'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import type { Node } from '../../engine/Node'
import { QVCheckBox } from './QVCheckBox'
import { QVLabel } from './QVLabel'
import { QVNode } from './QVNode'
import { QVProgressBar } from './QVProgressBar'
import { QVSprite } from './QVSprite'

let scene: Node

beforeEach(async () => {
  scene = makeRoots().scene
  await loadInterface()
})

test('a box is ticked by a touch on it or on its text, which is told; by its owner, silently', () => {
  const box = new QVCheckBox()
  const told = vi.fn()
  box.setStateCB({}, told)
  box.initUI('btn/ui_checkBox2_2.png', 'btn/ui_checkBox2_1.png')
  box.setString('今日不再提示')
  box.setAnchorPoint(0, 0)
  scene.addChild(box)
  new Finger().tap(10, 10)
  expect([box.getSelected(), box.getSpriteFrame()?.name]).toEqual([true, 'btn/ui_checkBox2_2.png'])
  const end = box.width + 6 + 6 * 20
  new Finger().tap(end - 1, 10)
  new Finger().tap(end + 1, 10)
  expect(box.getSelected()).toBe(false)
  expect(told.mock.calls).toEqual([[box], [box]])
  box.setSelected(true)
  expect(told).toHaveBeenCalledTimes(2)
})

test.each([
  [-5, 0],
  [50, 65],
  [100, 130],
  [400, 130],
])('a bar at %i percent is %i long', (percent, length) => {
  const bar = new QVProgressBar()
  bar.initUI('bar/ui_bar8.png', 1, 130)
  bar.setPercent(percent)
  expect(bar.width * bar.scaleX).toBeCloseTo(length)
  expect(bar.getBoundingBox().x).toBe(0)
})

test('a label listens only when it may, and hides when it is switched off', () => {
  const label = new QVLabel('链接', 20)
  label.setAnchorPoint(0, 0)
  scene.addChild(label)
  const click = vi.fn()
  label.addTouchEventListener({}, click)
  new Finger().tap(5, 5)
  expect(click).not.toHaveBeenCalled()
  label.setTouchEnabled(true)
  label.addTouchEventListener({}, click)
  new Finger().tap(5, 5)
  label.setEnabled(false)
  new Finger().tap(5, 5)
  label.setEnabled(true)
  new Finger().tap(5, 5)
  expect(click).toHaveBeenCalledTimes(2)
})

test('a picture loses its colours and gets them back, whatever it shows meanwhile', () => {
  const panel = new QVNode()
  const head = panel.addOwn(new QVSprite())
  head.name = 'headIcon'
  panel.grey(true, 'headIcon')
  head.setFrame('btn/ui_checkBox2_1.png')
  expect(head.view.program).not.toBe(0)
  panel.grey(false, 'headIcon')
  expect(head.view.program).toBe(0)
})
