import { beforeEach, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { Node } from '../../engine/Node'
import type { TextField } from '../../engine/TextField'
import { InputLabelController } from './InputLabelController'

let panel: Node

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  panel = new Node()
  facade.layerManager.panelLayer.addChild(panel)
})

const make = (hint?: string) =>
  new InputLabelController({ x: 30, y: 40 }, { width: 200, height: 36 }, panel, 5, 20, hint)

test('a text field moves to the top during input and returns with the typed text', () => {
  const before = countLiveObjects()
  const input = make()
  const calls = { come: vi.fn(), gone: vi.fn() }
  input.setCallBack(calls.come, calls.gone, calls)
  const field = panel.children[0] as TextField
  for (let i = 1; i <= 2; i++) {
    field.attach()
    expect([field.parent === facade.layerManager.topLayer, field.isAttached, field.width]).toEqual([
      true,
      true,
      gameData.winWidth - 100,
    ])
    expect(facade.layerManager.topLayer.children).toHaveLength(2)
    input.setString('你好，世界！')
    field.detach()
    expect([field.parent === panel, field.getPosition(), field.width]).toEqual([true, { x: 30, y: 40 }, 200])
    expect([
      facade.layerManager.topLayer.children.length,
      calls.come.mock.calls.length,
      calls.gone.mock.calls.length,
    ]).toEqual([0, i, i])
  }
  expect(input.getString()).toBe('你好，世界')
  field.attach()
  input.dispose()
  expect([facade.layerManager.topLayer.children.length, countLiveObjects()]).toEqual([0, before])
})

test('a text field has the placeholder "please enter something" if no other is given', () => {
  make()
  make('')
  expect(panel.children.map(field => (field as TextField).placeHolder)).toEqual(['请输入内容', ''])
})
