import { EventDispatcher } from '../../core/EventDispatcher'
import type { LoadedFile } from '../../core/ResourceManager'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { ByteArray } from '../../net/ByteArray'
import { MapData } from './MapData'

/** Where one can walk on each map. A file is read once; maps may share one. */
export class MapDataList extends EventDispatcher {
  private readonly _mapList = new Map<string, MapData>()
  private readonly onTheirWay = new Set<string>()

  /** Tells with `sceneInfo_mapData` that the data are there: at once when they are known. */
  loadData(mapId: number) {
    const path = this.getPath(mapId)
    if (path === undefined) {
      facade.doPrintError(new Error(`no map ${mapId}`))
      return
    }
    if (this._mapList.has(path)) {
      this.loadMapComplete(path)
      return
    }
    this.onTheirWay.add(path)
    facade.resourceManager.loadBinary(
      facade.resPath.getMapConfigPath(path),
      file => this.fileLoaded(path, file),
      this,
      // What was read from it stays, and a damaged one must not.
      CommonStaticType.source_clearImmedia,
    )
  }

  /** Its file will still come, or be missing. */
  isOnItsWay(path: string) {
    return this.onTheirWay.has(path)
  }

  /** Nothing until its data were loaded. */
  getMap(mapId: number) {
    const path = this.getPath(mapId)
    return path === undefined ? undefined : this._mapList.get(path)
  }

  loadMapComplete(path: string) {
    const map = this._mapList.get(path)
    // The paths are always those of the map that the player is on.
    if (map && path === gameData.currentMapDataPath) {
      facade.stringUtils.astar.initFromData(map.gridSource, gameData.GRID_SIZE)
    }
    this.tell(EventNames.sceneInfo_mapData, path)
  }

  private getPath(mapId: number) {
    return gameData.allTemplates.mapTemplateList.getMap(mapId)?.mapDataPath
  }

  /** A file that is missing or damaged is tried again at the next entry. */
  private fileLoaded(path: string, file: LoadedFile<Uint8Array>) {
    facade.resourceManager.removeBinaryQuote(file.path, this)
    this.onTheirWay.delete(path)
    if (this._mapList.has(path)) return
    try {
      if (!file.data) throw new Error(`${file.path} is missing`)
      const packed = new ByteArray()
      packed.initFromBytes(file.data)
      const map = new MapData()
      map.initData(facade.stringUtils.inflate(packed))
      this._mapList.set(path, map)
    } catch (error) {
      facade.doPrintError(error)
      return
    }
    this.loadMapComplete(path)
  }
}
