import { Texture, TextureSource } from 'pixi.js'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { FLOATS_PER_VERTEX } from './Drawing'
import { engine } from './engine'
import { Frame } from './Frame'
import { ImageView } from './ImageView'
import { setReporter } from './report'
import { Sprite } from './Sprite'

const reporter = vi.fn()

beforeEach(() => {
  reporter.mockClear()
  setReporter(reporter)
  const texture = new Texture({ source: new TextureSource({ width: 100, height: 100 }) })
  engine.frames.addList('test', texture, {
    small: { rect: { x: 0, y: 0, width: 10, height: 20 } },
    large: {
      rect: { x: 10, y: 0, width: 30, height: 30 },
      offset: { x: 5, y: 5 },
      originalSize: { width: 40, height: 50 },
    },
    fine: { rect: { x: 40, y: 0, width: 20, height: 40 }, density: 2 },
  })
})

afterEach(() => {
  engine.frames.removeList('test')
  setReporter(message => console.warn(message))
})

describe('a sprite', () => {
  test('has the size of its untrimmed frame', () => {
    const sprite = new Sprite('small')
    expect(sprite.getContentSize()).toEqual({ width: 10, height: 20 })
    sprite.setSpriteFrame('large')
    expect(sprite.getContentSize()).toEqual({ width: 40, height: 50 })
    sprite.setSpriteFrame('fine')
    expect(sprite.getContentSize()).toEqual({ width: 10, height: 20 })
  })

  test('keeps its picture when the new frame is missing, and reports that', () => {
    const sprite = new Sprite('small')
    sprite.setSpriteFrame('none')
    sprite.setSpriteFrame(null)
    expect(sprite.getSpriteFrame()?.name).toBe('small')
    expect(reporter.mock.calls).toEqual([['frame为空none'], ['frame为空']])
  })
})

test('a trimmed frame keeps the place of its picture, whatever the resolution of the atlas is', () => {
  const texture = new Texture({ source: new TextureSource({ width: 100, height: 100 }) })
  const place = (density: number) => {
    const rect = { x: 0, y: 0, width: 20 * density, height: 10 * density }
    const offset = { x: 6 * density, y: 4 * density }
    const originalSize = { width: 40 * density, height: 30 * density }
    return new Frame('leaf', texture, { rect, offset, originalSize, density })
  }
  for (const density of [1, 2]) {
    expect(place(density)).toMatchObject({ left: 6, right: 26, top: 26, bottom: 16, width: 40, height: 30 })
  }
})

test('a stretched nine-slice image keeps the width of its edges', () => {
  const board = new ImageView('large')
  board.scale9 = true
  board.setCapInsets({ x: 6, y: 8, width: 20, height: 10 })
  board.setContentSize(200, 100)
  const corners = new Float32Array(9 * 4 * FLOATS_PER_VERTEX)
  board.view.writeVertices(corners, new Uint32Array(corners.buffer), 0, 0)
  const list = (first: number) => {
    const values = corners.filter((_, i) => i % FLOATS_PER_VERTEX === first)
    return [...new Set(values)].sort((one, other) => one - other)
  }
  expect([list(0), list(1)]).toEqual([
    [5, 6, 186, 195],
    [15, 32, 92, 95],
  ])
})

test('an image has the size of its frame until it gets a size of its own', () => {
  const image = new ImageView('small')
  image.setSpriteFrame('large')
  expect(image.getContentSize()).toEqual({ width: 40, height: 50 })
  image.setContentSize(200, 100)
  image.setSpriteFrame('small')
  expect(image.getContentSize()).toEqual({ width: 200, height: 100 })
  image.setSpriteFrame('none')
  expect(reporter).toHaveBeenCalledWith('#empty frame：none')
})
