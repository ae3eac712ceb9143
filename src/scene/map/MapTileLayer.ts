import { facade, gameData } from '../../core/roots'
import type { Rect } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { SceneInfo } from '../SceneInfo'
import { MapTile } from './MapTile'

const NOWHERE: Readonly<Rect> = { x: 0, y: 0, width: 0, height: 0 }

/** The picture of the map, piece by piece: what the player sees comes first. */
export class MapTileLayer {
  private readonly tiles = new Map<string, MapTile>()
  /** Pieces whose picture was not asked for yet, the next one first. */
  private readonly loadQueue: MapTile[] = []
  /** What the shown pieces cover. */
  private loadedRect = NOWHERE

  constructor(
    private readonly _container: Node,
    private readonly _sceneInfo: SceneInfo,
  ) {
    facade.ticker.addTick(this.tick, this)
  }

  /** One picture a frame. */
  tick() {
    this.loadQueue.shift()?.load()
  }

  /** Shows the pieces under the view. */
  updateMaps(mapRect: Readonly<Rect>, viewRect: Readonly<Rect>) {
    if (contains(this.loadedRect, viewRect)) return
    const size = gameData.MAP_TILE_SIZE
    const left = viewRect.x - mapRect.x
    const top = viewRect.y - mapRect.y
    const startRow = Math.max(Math.floor(top / size), 0)
    const startCol = Math.max(Math.floor(left / size), 0)
    const endRow = Math.ceil((top + viewRect.height) / size)
    const endCol = Math.ceil((left + viewRect.width) / size)
    this.loadedRect = {
      x: startCol * size,
      y: startRow * size,
      width: (endCol - startCol) * size,
      height: (endRow - startRow) * size,
    }
    for (const tile of this.tiles.values()) tile.isCurrentShow = false
    for (let row = startRow; row < endRow; row++) {
      for (let col = startCol; col < endCol; col++) this.bringToFront(row, col).isCurrentShow = true
    }
    for (const tile of this.tiles.values()) tile.flesh()
  }

  /** The inside of the map, after everything that is in the view. */
  preLoad() {
    const map = this._sceneInfo.sceneMapList.getMap(gameData.currentMapId)
    if (!map) return
    const size = gameData.MAP_TILE_SIZE
    const lastRow = Math.floor(map.height / size) - 2
    const lastCol = Math.floor(map.width / size) - 2
    for (let row = 1; row < lastRow; row++) {
      for (let col = 1; col < lastCol; col++) {
        if (!this.tiles.has(`${row}_${col}`)) this.loadQueue.push(this.addTile(row, col))
      }
    }
  }

  /** Maps may share their picture. */
  clear() {
    if (gameData.preMapPath === gameData.currentMapPath) return
    for (const tile of this.tiles.values()) tile.dispose()
    this.tiles.clear()
    this.loadQueue.length = 0
    this.loadedRect = NOWHERE
  }

  private bringToFront(row: number, col: number) {
    const known = this.tiles.get(`${row}_${col}`)
    const tile = known ?? this.addTile(row, col)
    const place = this.loadQueue.indexOf(tile)
    if (place >= 0) this.loadQueue.splice(place, 1)
    if (place >= 0 || !known) this.loadQueue.unshift(tile)
    return tile
  }

  private addTile(row: number, col: number) {
    const tile = new MapTile(row, col, this._container)
    this.tiles.set(tile.path, tile)
    return tile
  }
}

function contains(outer: Readonly<Rect>, inner: Readonly<Rect>) {
  return (
    outer.x <= inner.x &&
    outer.y <= inner.y &&
    outer.x + outer.width >= inner.x + inner.width &&
    outer.y + outer.height >= inner.y + inner.height
  )
}
