import { beforeEach, expect, test } from 'vitest'
import { FakeFiles } from '../../../tests/support/FakeFiles'
import { makeRoots } from '../../../tests/support/roots'
import { countActiveNodes, fadeTo } from '../../engine/actions'
import { engine } from '../../engine/engine'
import { countReferences, Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'
import type { DisplayFactory } from './DisplayFactory'

let factory: DisplayFactory

beforeEach(() => {
  factory = makeRoots().facade.displayFactory
})

test('points, sizes and rectangles can be created with 0 for omitted values', () => {
  expect(factory.newPoint()).toEqual({ x: 0, y: 0 })
  expect(factory.newSize(3)).toEqual({ width: 3, height: 0 })
  expect(factory.newRect(5)).toEqual({ x: 5, y: 0, width: 0, height: 0 })
})

test('a released node is off the screen, has no running actions and cannot be disposed again', () => {
  const holds = countReferences()
  class Widget extends Node {
    disposals = 0
    ___release?: boolean

    constructor() {
      super()
      this.retain()
    }

    dispose() {
      this.disposals++
      factory.release(this)
    }
  }
  const widget = new Widget()
  engine.scene!.addChild(widget)
  widget.runAction(fadeTo(1, 0))
  widget.dispose()
  widget.dispose()
  factory.release(null)
  expect([widget.disposals, widget.parent, widget.___release]).toEqual([1, null, true])
  expect([countReferences(), countActiveNodes()]).toEqual([holds, 0])
})

test('a progress timer can only be created after its picture is loaded', async () => {
  FakeFiles.install()
  const sprite = new Sprite()
  expect(factory.newProgressTimer(sprite)).toBeNull()
  await engine.files.loadPicture('mask.png')
  sprite.setTexture('mask.png')
  const timer = factory.newProgressTimer(sprite)!
  expect([timer.kind, timer.referenceCount]).toEqual(['radial', 1])
  factory.release(timer)
  factory.releaseTexture('mask.png')
  expect(engine.textures.get('mask.png')).toBeNull()
})
