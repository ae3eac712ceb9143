import { EventDispatcher } from '../../core/EventDispatcher'
import type { LoadedFile } from '../../core/ResourceManager'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { ByteArray } from '../../net/ByteArray'
import { MapData } from './MapData'

/** The data of all maps visited so far. A file is read once, also when several maps share it. */
export class MapDataList extends EventDispatcher {
  private readonly _mapList = new Map<string, MapData>()
  private readonly loadingPaths = new Set<string>()

  /** Sends `sceneInfo_mapData` when the data are loaded, or at once if they already are. */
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
    this.loadingPaths.add(path)
    facade.resourceManager.loadBinary(
      facade.resPath.getMapConfigPath(path),
      file => this.fileLoaded(path, file),
      this,
      // `_mapList` keeps the parsed data, so the file can be released. A damaged file is loaded again at the next
      // entry.
      CommonStaticType.source_clearImmedia,
    )
  }

  isLoading(path: string) {
    return this.loadingPaths.has(path)
  }

  /** Undefined until the map's data are loaded. */
  getMap(mapId: number) {
    const path = this.getPath(mapId)
    return path === undefined ? undefined : this._mapList.get(path)
  }

  loadMapComplete(path: string) {
    const map = this._mapList.get(path)
    // Path search always works on the current map.
    if (map && path === gameData.currentMapDataPath) {
      facade.stringUtils.astar.initFromData(map.gridSource, gameData.GRID_SIZE)
    }
    this.tell(EventNames.sceneInfo_mapData, path)
  }

  private getPath(mapId: number) {
    return gameData.allTemplates.mapTemplateList.getMap(mapId)?.mapDataPath
  }

  /** A missing or damaged file is loaded again the next time the map is entered. */
  private fileLoaded(path: string, file: LoadedFile<Uint8Array>) {
    facade.resourceManager.removeBinaryQuote(file.path, this)
    this.loadingPaths.delete(path)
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
