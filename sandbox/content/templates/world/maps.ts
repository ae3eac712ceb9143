import { MapTemplateInfo } from '../../../../src/data/templates/MapTemplateList'
import { closedMaps, maps, music } from '../../ids'
import { cavePlaces, cityPlaces, inFrontOf } from '../../places'
import { NO_MAX_LEVEL, rows, type Tables } from '../../rows'

/** The lowest and the highest level of players who may enter. The client lets nobody in if the highest is missing. */
const levelsFrom = (lowest: number) => [
  [1, lowest],
  [2, NO_MAX_LEVEL],
]

interface OpenMap extends Partial<MapTemplateInfo> {
  id: number
  name: string
  /** One of `mapPictures`. */
  picture: string
  /** The level from which players may enter. */
  level?: number
}

/** The row of a map that players can enter. */
export const openMap = ({ id, picture, level = 1, ...row }: OpenMap): Partial<MapTemplateInfo> => ({
  mapId: id,
  mapPath: picture,
  mapDataPath: picture,
  requirements: levelsFrom(level),
  isOpen: true,
  ...row,
})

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

const openMaps = [
  openMap({ ...maps.city, music: music.city, safeAreas: [squareAround(cityPlaces.square)] }),
  openMap({ ...maps.valley, music: music.valley }),
  ...[maps.cave, maps.demonTower, maps.skyTower].map(map =>
    openMap({
      ...map,
      music: music.cave,
      // The monsters in the hall stand in a ring, so automatic fighting can walk to its middle.
      afkPath: [ghostHall, inFrontOf(golemBridge), inFrontOf(throne)],
    }),
  ),
]

const mapRows = rows(MapTemplateInfo, [
  ...openMaps,
  ...Object.values(closedMaps).map(({ id, name }) => ({
    mapId: id,
    name,
    requirements: levelsFrom(NO_MAX_LEVEL),
  })),
])

export default {
  mapTemplateList: mapRows,
} satisfies Tables
