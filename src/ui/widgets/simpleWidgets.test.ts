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

test('a check box reports touches on it or its text, but no changes by its owner', () => {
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
])('a progress bar at %i percent has a length of %i', (percent, length) => {
  const bar = new QVProgressBar()
  bar.initUI('bar/ui_bar8.png', 1, 130)
  bar.setPercent(percent)
  expect(bar.width * bar.scaleX).toBeCloseTo(length)
  expect(bar.getBoundingBox().x).toBe(0)
})

test('a label can be pressed only if touches are enabled, and hides if it is disabled', () => {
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

test('a picture stays grey when it shows another frame, until it is coloured again', () => {
  const panel = new QVNode()
  const head = panel.addOwn(new QVSprite())
  head.name = 'headIcon'
  panel.grey(true, 'headIcon')
  head.setFrame('btn/ui_checkBox2_1.png')
  expect(head.view.program).not.toBe(0)
  panel.grey(false, 'headIcon')
  expect(head.view.program).toBe(0)
})
