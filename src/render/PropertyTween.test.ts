import { expect, test, vi } from 'vitest'
import type { Point } from '../engine/geometry'
import { PropertyTween } from './PropertyTween'

const [ONCE, LOOP, BACK_AND_FORTH] = [1, 2, 3] as const
const [X, Y, TIME, POINT] = [1, 2, 3, 4] as const

function makeTarget(x: number, y: number) {
  const place = { x, y }
  return {
    getSceneX: () => place.x,
    getSceneY: () => place.y,
    move: (x: number, y: number) => Object.assign(place, { x, y }),
  }
}

test.each<[name: string, kind: number, change: number, end: number | Point, speed: number, path: string]>([
  ['along x, once', X, ONCE, 25, 10, '10,5 20,5 25,5 25,5 25,5'],
  ['along y, downwards', Y, ONCE, -3, 4, '0,1 0,-3 0,-3 0,-3 0,-3'],
  ['again and again', X, LOOP, 20, 10, '10,5 0,5 10,5 0,5 10,5'],
  ['back and forth', X, BACK_AND_FORTH, 20, 10, '10,5 20,5 10,5 0,5 10,5'],
  ['to a point', POINT, ONCE, { x: 6, y: 13 }, 5, '3,9 6,13 6,13 6,13 6,13'],
  ['to a point, again and again', POINT, LOOP, { x: 6, y: 13 }, 5, '3,9 0,5 3,9 0,5 3,9'],
  ['to a point and back', POINT, BACK_AND_FORTH, { x: 6, y: 13 }, 5, '3,9 6,13 3,9 0,5 3,9'],
])('a target moves %s', (_name, kind, change, end, speed, path) => {
  const target = makeTarget(0, 5)
  const tween = new PropertyTween(target, kind, change)
  const over = vi.fn()
  tween.start(end, speed, over)
  const places = Array.from({ length: 5 }, () => {
    tween.tick(0, 1)
    return `${Math.round(target.getSceneX())},${Math.round(target.getSceneY())}`
  })
  expect(places.join(' ')).toBe(path)
  expect(over).toHaveBeenCalledTimes(change === ONCE ? 1 : 0)
})

test('a tween that only measures time moves nothing, and calls back when the time is over', () => {
  const target = makeTarget(7, 8)
  const tween = new PropertyTween(target, TIME)
  const over = vi.fn()
  tween.start(60, 1, over)
  for (let i = 0; i < 59; i++) tween.tick(0, 1)
  expect(over).not.toHaveBeenCalled()
  tween.tick(0, 1)
  expect(over).toHaveBeenCalledOnce()
  expect([target.getSceneX(), target.getSceneY()]).toEqual([7, 8])
  tween.dispose()
  tween.tick(0, 1)
  expect(over).toHaveBeenCalledOnce()
})
