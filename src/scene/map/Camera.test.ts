import { expect, test } from 'vitest'
import { Camera } from './Camera'

const WINDOW = { width: 1136, height: 640 }

function lookAt(map: { width: number; height: number }, ...points: [x: number, y: number][]) {
  const camera = new Camera(map, { x: 0, y: 0 }, { width: 100, height: 80 }, WINDOW)
  // The dead zone starts in a corner of the map. Only the second call finds it in the middle of the view.
  for (const [x, y] of [points[0]!, ...points]) camera.setFocusPoint({ x, y })
  const { x, y } = camera.getViewRect()
  return [x, y]
}

const MAP = { width: 2000, height: 1500 }

test.each<[string, { width: number; height: number }, [number, number][], number[]]>([
  ['stays in the map at its upper left', MAP, [[10, 10]], [0, 0]],
  ['stays in the map at its lower right', MAP, [[1990, 1490]], [864, 860]],
  ['shows a small map at its right and lower edge', { width: 800, height: 500 }, [[400, 250]], [-336, -140]],
  ['moves until the player is at the edge of the dead zone', MAP, [[1000, 700]], [482, 420]],
  [
    'stands still while the player stays in the dead zone',
    MAP,
    [
      [1000, 700],
      [1100, 780],
    ],
    [482, 420],
  ],
  [
    'follows by as much as the player leaves the dead zone',
    MAP,
    [
      [1000, 700],
      [1101, 781],
    ],
    [483, 421],
  ],
])('the view %s', (_name, map, points, expected) => {
  expect(lookAt(map, ...points)).toEqual(expected)
})
