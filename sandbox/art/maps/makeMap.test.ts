import { expect, test } from 'vitest'
import { at, type MapPlan, put } from '../../content/maps/MapPlan'
import { paintMap } from './makeMap'

const yard: MapPlan = {
  path: '1',
  width: 800,
  height: 480,
  ground: 'town',
  open: 'everywhere',
  ways: [],
  rounds: [],
  water: [],
  things: [...put('house', [220, 300]), ...put('banner', [580, 300])],
  wild: () => [],
  places: [at(100, 400)],
}

test('who stands behind a roof shines through it, who stands behind a flag stays whole', () => {
  const { rows } = paintMap(yard)
  const cellAt = (x: number, y: number) => rows[Math.floor(y / 40)]![Math.floor(x / 40)]
  expect([cellAt(220, 220), cellAt(220, 380), cellAt(600, 220), cellAt(580, 260)]).toEqual([
    200, 100, 100, 100,
  ])
})
