import { expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { readCells } from '../../../tests/support/builtMaps'
import { maps } from '../ids'
import npcs from './world/npcs'

test.each([maps.city, maps.valley])(
  'players who talk to an NPC in $name stand on free ground, and nothing hides them or him',
  ({ id, picture }) => {
    const places = npcs.npcTemplateList
      .filter(({ mapId }) => mapId === id)
      .flatMap(({ sceneX, sceneY, standPoints }) => [{ x: sceneX, y: sceneY }, ...standPoints])
    expect(places.length).toBeGreaterThan(4)
    expect(new Set(readCells(picture, places))).toEqual(new Set([CommonStaticType.mapBlock_full]))
  },
)

test('the window of an NPC does not cover him, whatever the size of the screen', () => {
  const windowEdge = 545
  const bodyHalfWidth = 25
  // The player stands in the middle of the screen, or up to 50 points left of it if he comes from the right.
  const playerXOnTablet = 960 / 2 - 50
  for (const { sceneX, standPoints } of npcs.npcTemplateList) {
    const distances = standPoints.map(({ x }) => sceneX - x)
    expect(playerXOnTablet + Math.min(...distances)).toBeGreaterThanOrEqual(windowEdge + bodyHalfWidth)
    // Near the left edge of the map, the map ends at the left edge of the screen.
    expect(sceneX).toBeGreaterThanOrEqual(windowEdge + bodyHalfWidth)
  }
})
