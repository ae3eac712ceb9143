import { MapTemplateInfo } from '../../../../src/data/templates/MapTemplateList'
import { closedMaps, maps, music } from '../../ids'
import { before, cavePlaces, cityPlaces } from '../../places'
import { rows, type Tables } from '../../rows'

/** Without a highest level nobody would be let in. */
const levels = (lowest: number) => [
  [1, lowest],
  [2, 999],
]

const NOBODY = 999
const SAFE_WIDTH = 1000

function squareAround({ x, y }: { x: number; y: number }) {
  return { x: x - SAFE_WIDTH / 2, y: y - SAFE_WIDTH / 2, width: SAFE_WIDTH, height: SAFE_WIDTH }
}

const { ghostHall, golemBridge, throne } = cavePlaces

const mapRows = [
  ...rows(MapTemplateInfo, [
    {
      mapId: maps.city.id,
      name: maps.city.name,
      mapPath: maps.city.picture,
      mapDataPath: maps.city.picture,
      music: music.city,
      requirements: levels(1),
      isOpen: true,
      safeAreas: [squareAround(cityPlaces.square)],
    },
    {
      mapId: maps.valley.id,
      name: maps.valley.name,
      mapPath: maps.valley.picture,
      mapDataPath: maps.valley.picture,
      music: music.valley,
      requirements: levels(1),
      isOpen: true,
    },
    {
      mapId: maps.cave.id,
      name: maps.cave.name,
      mapPath: maps.cave.picture,
      mapDataPath: maps.cave.picture,
      music: music.cave,
      requirements: levels(1),
      isOpen: true,
      // Those in the hall stand in a ring.
      afkPath: [ghostHall, before(golemBridge), before(throne)],
    },
  ]),
  ...rows(
    MapTemplateInfo,
    Object.values(closedMaps).map(({ id, name }) => ({ mapId: id, name, requirements: levels(NOBODY) })),
  ),
]

export default {
  mapTemplateList: mapRows,
} satisfies Tables
