import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { Point } from '../engine/geometry'
import type { MapData } from './models/MapData'
import type { SceneModule } from './SceneModule'

const NOWHERE = -1

/**
 * The way into a map: it is asked for, the player is let in, its ground is known, he stands on it, and at last he sees
 * it. Whoever must know how far he is asks here, and nobody else writes down which map it is.
 */
export class MapEntry {
  /** The server has not answered yet. */
  isAsked = false
  /** Where one can walk on this map. */
  ground: MapData | null = null
  isSeen = false

  constructor(private readonly sceneModule: SceneModule) {}

  /** He stands on known ground: now he can walk, ride, fly and fight. */
  get isReady() {
    return this.ground !== null && this.sceneModule.sceneInfo.scenePlayerList.selfPlayer !== null
  }

  /** Whether there is no ground under a point. */
  isBlocked({ x, y }: Readonly<Point>) {
    return this.ground?.getValue(x, y) === CommonStaticType.mapBlock_empty
  }

  /** Whether he asked for it or not. */
  letIn(mapId: number) {
    const map = gameData.allTemplates.mapTemplateList.getMap(mapId)
    this.begin(mapId, map?.mapPath, map?.mapDataPath)
  }

  /** He logs out: what he finds at his next entry is new to him, be it the same map. */
  leave() {
    this.begin(NOWHERE)
  }

  private begin(mapId: number, path = '', dataPath = '') {
    gameData.preMapId = gameData.currentMapId
    gameData.preMapPath = gameData.currentMapPath
    gameData.preMapDataPath = gameData.currentMapDataPath
    gameData.currentMapId = mapId
    gameData.currentMapPath = path
    gameData.currentMapDataPath = dataPath
    this.isAsked = false
    this.ground = null
    this.isSeen = false
  }
}
