import { expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { CollectTemplateInfo } from '../../../src/data/templates/CollectTemplateList'
import { MapTemplateInfo } from '../../../src/data/templates/MapTemplateList'
import { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import { NpcTemplateInfo } from '../../../src/data/templates/NpcTemplateList'
import { NPC_PANEL_PLACE } from '../../../src/ui/layers/LayerManager'
import { readCells } from '../../../tests/support/builtMaps'
import { rowsOf } from '../../server/rows'
import npcPanel from '../layouts/npcPanel'

test('NPCs, players who talk to them, monsters and plants stand on free ground, and nothing hides them', () => {
  const groups = [
    ...rowsOf(NpcTemplateInfo).map(({ name, mapId, sceneX, sceneY, standPoints }) => ({
      name,
      mapId,
      places: [{ x: sceneX, y: sceneY }, ...standPoints],
    })),
    ...rowsOf(MonsterTemplateInfo).map(({ name, sceneId, birthPoints }) => ({
      name,
      mapId: sceneId,
      places: birthPoints,
    })),
    ...rowsOf(CollectTemplateInfo),
  ]
  const faults = groups.flatMap(({ name, mapId, places }) => {
    const map = rowsOf(MapTemplateInfo).find(each => each.mapId === mapId)
    if (!map) return []
    const cells = readCells(map.mapDataPath, places)
    return places
      .filter((_, i) => cells[i] !== CommonStaticType.mapBlock_full)
      .map(({ x, y }) => `${name} at ${x}, ${y} of ${map.name}`)
  })
  expect(faults).toEqual([])
})

test('the window of an NPC does not cover him, whatever the size of the screen', () => {
  const windowEdge = NPC_PANEL_PLACE.x + npcPanel.designWidth
  const bodyHalfWidth = 25
  // The player stands in the middle of the screen, or up to 50 points left of it if he comes from the right.
  const playerXOnTablet = 960 / 2 - 50
  for (const { sceneX, standPoints } of rowsOf(NpcTemplateInfo)) {
    const distances = standPoints.map(({ x }) => sceneX - x)
    expect(playerXOnTablet + Math.min(...distances)).toBeGreaterThanOrEqual(windowEdge + bodyHalfWidth)
    // Near the left edge of the map, the map ends at the left edge of the screen.
    expect(sceneX).toBeGreaterThanOrEqual(windowEdge + bodyHalfWidth)
  }
})
