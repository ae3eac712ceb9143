import { expect, test } from 'vitest'
import { at, groundSizes, type MapPlan, type SceneryKind, sceneryAt } from '../../content/maps/MapPlan'
import { VERTEX_SIZE } from '../solid/Mesh'
import { paintMap } from './makeMap'
import { meshOf } from './sprites'

const yard: MapPlan = {
  fileName: '1',
  width: 800,
  height: 480,
  ground: 'town',
  walkable: 'everywhere',
  paths: [],
  clearings: [],
  water: [],
  scenery: [...sceneryAt('house', [220, 300]), ...sceneryAt('banner', [580, 300])],
  randomSceneryKinds: () => [],
  places: [at(100, 400)],
}

test('characters are half transparent behind a roof, but not behind a flag', () => {
  const { rows } = paintMap(yard)
  const cellAt = (x: number, y: number) => rows[Math.floor(y / 40)]![Math.floor(x / 40)]
  expect([cellAt(220, 220), cellAt(220, 380), cellAt(600, 220), cellAt(580, 260)]).toEqual([
    200, 100, 100, 100,
  ])
})

test('cells where a character would seem to stand on a roof are blocked', () => {
  const { rows } = paintMap({ ...yard, scenery: [...sceneryAt('house', [220, 320])] })
  // The cells of one column, from behind the house to its front.
  expect(rows.slice(4, 10).map(row => row[5])).toEqual([100, 0, 200, 0, 0, 100])
})

/** Vertices below this height stand on the ground, in pixels. */
const MAX_FOOT_HEIGHT = 14
/** The blocked ground may be larger or smaller than the drawn one by this many pixels on each side. */
const TOLERANCE = 14
/** The camera looks down at a slant, which shortens depths on the ground. */
const DEPTH = 0.6

const solid = Object.entries(groundSizes).filter(([, [half]]) => half > 0)

test.each(solid)('scenery blocks the ground on which it is drawn: %s', (kind, [half, deep]) => {
  const { vertices, vertexCount } = meshOf(kind as SceneryKind, 1)
  const feet = Array.from({ length: vertexCount }, (_, i) =>
    vertices.slice(i * VERTEX_SIZE, i * VERTEX_SIZE + 3),
  )
    .filter(([, y]) => y! <= MAX_FOOT_HEIGHT)
    .map(([x, , z]) => [x!, z!] as const)
  const drawnHalf = Math.max(...feet.map(([x]) => Math.abs(x)))
  const fronts = feet.map(([, z]) => z)
  const drawnDeep = ((Math.max(...fronts) - Math.min(...fronts)) / 2) * DEPTH
  expect(Math.abs(drawnHalf - half)).toBeLessThanOrEqual(TOLERANCE)
  expect(Math.abs(drawnDeep - deep)).toBeLessThanOrEqual(TOLERANCE)
})
