import { Texture, TextureSource } from 'pixi.js'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { engine } from './engine'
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

  test('keeps its picture when a frame is missing, and says so', () => {
    const sprite = new Sprite('small')
    sprite.setSpriteFrame('none')
    sprite.setSpriteFrame(null)
    expect(sprite.getSpriteFrame()?.name).toBe('small')
    expect(reporter.mock.calls).toEqual([['frame为空none'], ['frame为空']])
  })
})

test('an image follows its frames until somebody gives it a size', () => {
  const image = new ImageView('small')
  image.setSpriteFrame('large')
  expect(image.getContentSize()).toEqual({ width: 40, height: 50 })
  image.setContentSize(200, 100)
  image.setSpriteFrame('small')
  expect(image.getContentSize()).toEqual({ width: 200, height: 100 })
  image.setSpriteFrame('none')
  expect(reporter).toHaveBeenCalledWith('#empty frame：none')
})
