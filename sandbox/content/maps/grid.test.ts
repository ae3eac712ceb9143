import { expect, test } from 'vitest'
import { AStar } from '../../../src/core/AStar'
import { readMap } from '../../../tests/support/builtMaps'
import { maps } from '../ids'
import { cityPlaces, mapSizes } from '../places'
import { CELL_SIZE, distanceFromPaths, makeGrid, placeScenery } from './grid'
import { at, type MapPlan, type Scenery, sceneryAt } from './MapPlan'
import { mapPlans } from './plans'

const meadow: MapPlan = {
  fileName: '1',
  width: 1200,
  height: 800,
  ground: 'town',
  walkable: 'everywhere',
  paths: [{ points: [at(100, 400), at(1100, 400)], width: 120 }],
  clearings: [],
  water: [[at(500, 100), at(700, 100), at(700, 700), at(500, 700)]],
  scenery: sceneryAt('house', [300, 600]),
  randomSceneryKinds: () => [],
  places: [at(200, 400), at(1000, 400)],
}

test('houses and water are blocked, but a road across the water is walkable', () => {
  const grid = makeGrid(meadow, meadow.scenery)
  const open = (x: number, y: number) => grid[Math.floor(y / 40)]![Math.floor(x / 40)] === 100
  expect([open(300, 600), open(600, 200), open(600, 400), open(900, 200), open(20, 400)]).toEqual([
    false,
    false,
    true,
    true,
    false,
  ])
})

test('scenery that is narrower than a cell blocks the whole cell', () => {
  const grid = makeGrid(meadow, [...sceneryAt('lantern', [281, 279]), ...sceneryAt('fence', [900, 241])])
  const row = (from: number, to: number) => grid[6]!.slice(from, to)
  expect(row(6, 9)).toEqual([100, 0, 100])
  expect(row(20, 25)).toEqual([100, 0, 0, 0, 100])
})

test('random trees do not hide the front of a house', () => {
  const trees = placeScenery({ ...meadow, randomSceneryKinds: () => ['tree'] })
  const isInFront = ({ kind, x, y }: Scenery) =>
    kind === 'tree' && Math.abs(x - 300) < 100 && y > 600 && y < 780
  expect(trees.length).toBeGreaterThan(5)
  expect(trees.filter(isInFront)).toEqual([])
})

test('a map with a place that players cannot reach throws an error', () => {
  const flooded = {
    ...meadow,
    paths: [{ points: [at(100, 400), at(300, 400)], width: 120 }],
    water: [[at(500, 0), at(700, 0), at(700, 800), at(500, 800)]],
  }
  expect(() => makeGrid(flooded, [])).toThrow(
    'Map 1: nobody can walk to 1000, 400. Its plan in sandbox/content/maps needs a path there',
  )
})

test('the distance from a path is negative on the path and positive beside it', () => {
  expect(distanceFromPaths(meadow, at(600, 400))).toBe(-60)
  expect(distanceFromPaths(meadow, at(600, 480))).toBe(60)
})

test.each(mapPlans)(
  'path search finds a way out of every walkable cell of the map $fileName',
  ({ fileName, places }) => {
    const { rows } = readMap(fileName)
    const astar = new AStar()
    astar.initFromData(rows, CELL_SIZE)
    const middle = (column: number, row: number) => at((column + 0.5) * CELL_SIZE, (row + 0.5) * CELL_SIZE)
    const lost = rows.flatMap((cells, row) =>
      cells.flatMap((value, column) =>
        value > 0 && !astar.findPath(middle(column, row), places[0]!) ? [`${column}, ${row}`] : [],
      ),
    )
    expect(lost).toEqual([])
  },
)

test('the data file of the city contains its id, its size and its cells', () => {
  const { rows, ...size } = readMap(maps.city.picture)
  const { width, height } = mapSizes.city
  expect(size).toEqual({ id: 1001, width, height })
  expect([rows[0]!.length, rows.length]).toEqual([Math.ceil(width / 40), Math.ceil(height / 40)])
  expect(new Set(rows.flat())).toEqual(new Set([0, 100, 200]))
  const { x, y } = cityPlaces.square
  expect(rows[Math.floor(y / 40)]![Math.floor(x / 40)]).toBe(100)
})
