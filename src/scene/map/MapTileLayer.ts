import { facade, gameData } from '../../core/roots'
import type { Rect, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { removeItem } from '../models/removeItem'
import type { SceneInfo } from '../SceneInfo'
import { MapTile } from './MapTile'

/** Some rows and columns of tiles. The ends are exclusive. */
interface TileRange {
  startRow: number
  startCol: number
  endRow: number
  endCol: number
}

const NOWHERE: Readonly<Rect> = { x: 0, y: 0, width: 0, height: 0 }

/** The map's picture, made of tiles. Tiles in the view are loaded first. */
export class MapTileLayer {
  private readonly tiles = new Map<string, MapTile>()
  /** Tiles whose picture has not been requested yet, the next one first. */
  private readonly loadQueue: MapTile[] = []
  /** The area of the tiles that are shown, in map coordinates. */
  private loadedRect = NOWHERE
  /** The area of the shown tiles and of those around them, which are made ready. */
  private preparedRect = NOWHERE
  /** The last tile outside the view whose loading was started. */
  private preloadingTile: MapTile | null = null

  constructor(
    private readonly _container: Node,
    private readonly _sceneInfo: SceneInfo,
  ) {
    facade.ticker.addTick(this.tick, this)
  }

  /** Loads one picture per frame. Tiles outside the view are loaded one by one, so that they don't delay others. */
  tick() {
    const next = this.loadQueue[0]
    if (!next) return
    const isOutsideView = !next.isCurrentShow
    if (isOutsideView && this.preloadingTile?.isLoading) return
    if (isOutsideView) this.preloadingTile = next
    this.loadQueue.shift()
    next.load()
  }

  /** Whether all tiles in the view can be drawn. */
  isViewLoaded() {
    return [...this.tiles.values()].every(tile => !tile.isCurrentShow || tile.isReady)
  }

  /**
   * Called before the view moves, and returns whether it can move without showing gaps. Missing tiles, as after a
   * teleport, are loaded before all others.
   */
  prepareView(mapRect: Readonly<Rect>, viewRect: Readonly<Rect>) {
    const isFirstView = this.preparedRect === NOWHERE
    if (isFirstView || contains(this.preparedRect, viewRect)) return true
    const range = findTilesUnder(mapRect, viewRect)
    this.loadFirst(range)
    const tiles = [...this.tiles.values()].filter(tile => isInRange(range, tile))
    for (const tile of tiles) tile.prepareToShow()
    return tiles.every(tile => tile.isReady)
  }

  /** Shows the tiles in the view, and makes those around it ready. */
  updateMaps(mapRect: Readonly<Rect>, viewRect: Readonly<Rect>) {
    if (contains(this.loadedRect, viewRect)) return
    const size = gameData.MAP_TILE_SIZE
    const shown = findTilesUnder(mapRect, viewRect)
    const near: TileRange = {
      startRow: Math.max(shown.startRow - 1, 0),
      startCol: Math.max(shown.startCol - 1, 0),
      endRow: Math.min(shown.endRow + 1, Math.ceil(mapRect.height / size)),
      endCol: Math.min(shown.endCol + 1, Math.ceil(mapRect.width / size)),
    }
    this.loadedRect = getRangeRect(shown)
    this.preparedRect = getRangeRect(near)
    this.loadFirst(near)
    this.loadFirst(shown)
    for (const tile of this.tiles.values()) {
      tile.isCurrentShow = isInRange(shown, tile)
      tile.isNear = isInRange(near, tile)
      tile.flesh()
    }
  }

  /**
   * Queues the rest of the map, with the tiles nearest to the view first. Tiles at the edges of the map are left out:
   * they are loaded when they come near the view.
   */
  preLoad() {
    const map = this._sceneInfo.sceneModule.mapEntry.mapData
    if (!map) return
    const { x, y, width, height } = this.loadedRect
    const viewCenter = { x: x + width / 2, y: y + height / 2 }
    const distance = (tile: MapTile) => facade.stringUtils.getDistance(tile.center, viewCenter)
    const added = this.addInnerTiles(map)
    this.loadQueue.push(...added.sort((one, other) => distance(one) - distance(other)))
  }

  /** Creates and returns all tiles that do not exist yet, except those near the edges of the map. */
  private addInnerTiles({ width, height }: Readonly<Size>) {
    const size = gameData.MAP_TILE_SIZE
    const endRow = Math.floor(height / size) - 2
    const endCol = Math.floor(width / size) - 2
    const added: MapTile[] = []
    for (let row = 1; row < endRow; row++) {
      for (let col = 1; col < endCol; col++) {
        if (!this.tiles.has(`${row}_${col}`)) added.push(this.addTile(row, col))
      }
    }
    return added
  }

  /** The tiles are kept if the new map has the same picture as the old one. */
  clear() {
    if (gameData.preMapPath === gameData.currentMapPath) return
    for (const tile of this.tiles.values()) tile.dispose()
    this.tiles.clear()
    this.loadQueue.length = 0
    this.loadedRect = NOWHERE
    this.preparedRect = NOWHERE
    this.preloadingTile = null
  }

  /** Moves the tiles to the front of the queue. */
  private loadFirst({ startRow, startCol, endRow, endCol }: TileRange) {
    for (let row = startRow; row < endRow; row++) {
      for (let col = startCol; col < endCol; col++) {
        const tile = this.tiles.get(`${row}_${col}`) ?? this.addTile(row, col)
        if (tile.isRequested) continue
        removeItem(this.loadQueue, tile)
        this.loadQueue.unshift(tile)
      }
    }
  }

  private addTile(row: number, col: number) {
    const tile = new MapTile(row, col, this._container)
    this.tiles.set(tile.path, tile)
    return tile
  }
}

/** The tiles under a view. */
function findTilesUnder(mapRect: Readonly<Rect>, viewRect: Readonly<Rect>): TileRange {
  const size = gameData.MAP_TILE_SIZE
  const left = viewRect.x - mapRect.x
  const top = viewRect.y - mapRect.y
  return {
    startRow: Math.max(Math.floor(top / size), 0),
    startCol: Math.max(Math.floor(left / size), 0),
    endRow: Math.ceil((top + viewRect.height) / size),
    endCol: Math.ceil((left + viewRect.width) / size),
  }
}

/** In pixels of the map. */
function getRangeRect({ startRow, startCol, endRow, endCol }: TileRange): Rect {
  const size = gameData.MAP_TILE_SIZE
  return {
    x: startCol * size,
    y: startRow * size,
    width: (endCol - startCol) * size,
    height: (endRow - startRow) * size,
  }
}

function isInRange({ startRow, startCol, endRow, endCol }: TileRange, { row, col }: MapTile) {
  return row >= startRow && row < endRow && col >= startCol && col < endCol
}

function contains(outer: Readonly<Rect>, inner: Readonly<Rect>) {
  return (
    outer.x <= inner.x &&
    outer.y <= inner.y &&
    outer.x + outer.width >= inner.x + inner.width &&
    outer.y + outer.height >= inner.y + inner.height
  )
}
