import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { engine } from './engine'
import { Label } from './Label'
import { Node } from './Node'
import { Scene } from './Scene'
import { TextField } from './TextField'

let field: TextField
const shown = () => field.children.find(child => child instanceof Label)!.text

beforeEach(() => {
  engine.scene = new Scene()
  engine.touches.endTapSeries()
  field = new TextField()
  field.setContentSize(100, 30)
  field.setAnchorPoint(0, 0)
  field.placeHolder = '请输入'
  engine.scene.addChild(field)
})

afterEach(() => {
  engine.scene = null
})

test('a touch opens the keyboard, which stays open when the field gets another parent', () => {
  const heard: string[] = []
  const bar = new Node()
  engine.scene!.addChild(bar)
  field.onAttach = () => {
    heard.push('attach')
    field.removeFromParent(false)
    bar.addChild(field)
  }
  field.onDetach = () => heard.push('detach')
  field.onInsert = () => heard.push(`insert ${field.text}`)
  field.onDelete = () => heard.push(`delete ${field.text}`)
  engine.touches.began(1, { x: 10, y: 10 })
  engine.touches.ended(1, { x: 10, y: 10 })
  field.write('你好')
  field.write('你')
  expect(field.isAttached).toBe(true)
  field.detach()
  field.detach()
  expect(heard).toEqual(['attach', 'insert 你好', 'delete 你', 'detach'])
})

test.each([
  ['that misses the field narrowly', true, 48],
  ['farther away', false, 49],
])('a touch %s opens the keyboard: %s', (_where, opens, y) => {
  const finger = { x: 50, y }
  engine.touches.began(1, finger)
  engine.touches.ended(1, finger)
  expect(field.isAttached).toBe(opens)
  field.detach()
})

test('a text field shows its placeholder, as much text as fits, or dots for a password', () => {
  expect(shown()).toBe('请输入')
  field.text = '一二三四五六七八'
  expect(shown()).toBe('一二三四五')
  field.isPassword = true
  field.text = 'abc'
  expect(shown()).toBe('●●●')
  expect(field.text).toBe('abc')
})

test('the maximum length of a text field counts letters, not UTF-16 units', () => {
  field.maxLength = 3
  field.write('一𠮷二三')
  expect(field.text).toBe('一𠮷二')
})

test('a text field that loses its last reference closes the keyboard and ignores touches', () => {
  const listeners = engine.touches.countListeners()
  field.retain()
  field.onDetach = vi.fn()
  field.attach()
  field.release()
  expect(field.onDetach).toHaveBeenCalledTimes(1)
  expect(engine.touches.countListeners()).toBe(listeners - 1)
})
