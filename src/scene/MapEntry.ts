import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { Point } from '../engine/geometry'
import type { MapData } from './models/MapData'
import type { SceneModule } from './SceneModule'

const NO_MAP = -1

/**
 * How far the player has come in entering a map: requested, let in, map data loaded, local player there, map shown. Only
 * this class changes which map is the current one.
 */
export class MapEntry {
  /** A map was requested, and the server has not answered yet. */
  isRequestPending = false
  /** The data of the current map; null until they are loaded. */
  mapData: MapData | null = null
  isShown = false

  constructor(private readonly sceneModule: SceneModule) {}

  /** The map's data and the local player are there: from now on he can walk, ride, teleport and fight. */
  get isReady() {
    return this.mapData !== null && this.sceneModule.sceneInfo.scenePlayerList.selfPlayer !== null
  }

  /** Whether the cell under a point is not walkable. */
  isBlocked({ x, y }: Readonly<Point>) {
    return this.mapData?.getValue(x, y) === CommonStaticType.mapBlock_empty
  }

  /** Called when the server lets the player into a map, requested or not. */
  enterMap(mapId: number) {
    const map = gameData.allTemplates.mapTemplateList.getMap(mapId)
    this.setMap(mapId, map?.mapPath, map?.mapDataPath)
  }

  /** Called at logout. The next login enters the map as a new one, even if it is the same. */
  leaveMap() {
    this.setMap(NO_MAP)
  }

  private setMap(mapId: number, path = '', dataPath = '') {
    gameData.preMapId = gameData.currentMapId
    gameData.preMapPath = gameData.currentMapPath
    gameData.preMapDataPath = gameData.currentMapDataPath
    gameData.currentMapId = mapId
    gameData.currentMapPath = path
    gameData.currentMapDataPath = dataPath
    this.isRequestPending = false
    this.mapData = null
    this.isShown = false
  }
}
