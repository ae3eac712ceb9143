import { expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { Node } from '../engine/Node'
import { Sprite } from '../engine/Sprite'
import { assert } from './assert'

test.each([
  [
    'the desktop build',
    true,
    ['Error: no such row', 'error.', 'Error: frame为空nobody', 'Error: addChild方法，子对象为空'],
  ],
  ['the phone', false, []],
])('only the desktop build reports failed assertions and engine errors: %s', (_name, isWin, messages) => {
  const { scene } = makeRoots({ isWin })
  const print = vi.spyOn(scene, 'printError').mockImplementation(() => {})
  const row = { id: 1 }
  expect(assert(row, 'no such row')).toBe(row)
  expect(assert(null, 'no such row')).toBeNull()
  assert(0)
  new Sprite().setSpriteFrame('nobody')
  new Node().addChild(null as unknown as Node)
  expect(print.mock.calls.map(([error]) => (error as Error).message)).toEqual(messages)
})
