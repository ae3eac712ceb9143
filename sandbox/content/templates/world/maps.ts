import { MapTemplateInfo } from '../../../../src/data/templates/MapTemplateList'
import { closedMaps, maps, music } from '../../ids'
import { cavePlaces, cityPlaces, inFrontOf } from '../../places'
import { NO_MAX_LEVEL, rows, type Tables } from '../../rows'

/** The lowest and the highest level of players who may enter. The client lets nobody in if the highest is missing. */
export const levelRange = (lowest: number, highest = NO_MAX_LEVEL) => [
  [1, lowest],
  [2, highest],
]

/** The size of the area around the square in which fighting is forbidden. */
const SAFE_AREA_WIDTH = 1000

function squareAround({ x, y }: { x: number; y: number }) {
  return {
    x: x - SAFE_AREA_WIDTH / 2,
    y: y - SAFE_AREA_WIDTH / 2,
    width: SAFE_AREA_WIDTH,
    height: SAFE_AREA_WIDTH,
  }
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
      requirements: levelRange(1),
      isOpen: true,
      safeAreas: [squareAround(cityPlaces.square)],
    },
    {
      mapId: maps.valley.id,
      name: maps.valley.name,
      mapPath: maps.valley.picture,
      mapDataPath: maps.valley.picture,
      music: music.valley,
      requirements: levelRange(1),
      isOpen: true,
    },
    ...[maps.cave, maps.demonTower, maps.skyTower].map(({ id, name, picture }) => ({
      mapId: id,
      name,
      mapPath: picture,
      mapDataPath: picture,
      music: music.cave,
      requirements: levelRange(1),
      isOpen: true,
      // The monsters in the hall stand in a ring, so automatic fighting can walk to its middle.
      afkPath: [ghostHall, inFrontOf(golemBridge), inFrontOf(throne)],
    })),
  ]),
  ...rows(
    MapTemplateInfo,
    Object.values(closedMaps).map(({ id, name }) => ({
      mapId: id,
      name,
      requirements: levelRange(NO_MAX_LEVEL),
    })),
  ),
]

export default {
  mapTemplateList: mapRows,
} satisfies Tables
