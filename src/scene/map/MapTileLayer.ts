import { facade, gameData } from '../../core/roots'
import type { Rect } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { SceneInfo } from '../SceneInfo'
import { MapTile } from './MapTile'

/** Some rows and columns of pieces; the ends are the first ones outside. */
interface Block {
  startRow: number
  startCol: number
  endRow: number
  endCol: number
}

const NOWHERE: Readonly<Rect> = { x: 0, y: 0, width: 0, height: 0 }

/** The picture of the map, piece by piece: what the player sees comes first. */
export class MapTileLayer {
  private readonly tiles = new Map<string, MapTile>()
  /** Pieces whose picture was not asked for yet, the next one first. */
  private readonly loadQueue: MapTile[] = []
  /** What the shown pieces cover. */
  private loadedRect = NOWHERE
  /** What they cover together with those around them, which are ready to be seen. */
  private nearRect = NOWHERE
  /** The last one that was loaded before the player saw its place. */
  private loadedAhead: MapTile | null = null

  constructor(
    private readonly _container: Node,
    private readonly _sceneInfo: SceneInfo,
  ) {
    facade.ticker.addTick(this.tick, this)
  }

  /** One picture a frame. Those that nobody sees yet come one after the other, so that they keep nothing waiting. */
  tick() {
    const next = this.loadQueue[0]
    if (!next) return
    if (!next.isCurrentShow) {
      if (this.loadedAhead?.isLoading) return
      this.loadedAhead = next
    }
    this.loadQueue.shift()
    next.load()
  }

  /** Whether the player would see the ground without a hole. */
  isWhole() {
    return [...this.tiles.values()].every(tile => !tile.isCurrentShow || tile.isReady)
  }

  /** Whether the view may go there without a hole in the ground. After a leap the pieces have to be brought first. */
  isReadyFor(mapRect: Readonly<Rect>, viewRect: Readonly<Rect>) {
    if (this.nearRect === NOWHERE || contains(this.nearRect, viewRect)) return true
    const block = findBlock(mapRect, viewRect)
    this.bringToFront(block)
    const tiles = [...this.tiles.values()].filter(tile => isIn(block, tile))
    for (const tile of tiles) tile.prepare()
    return tiles.every(tile => tile.isReady)
  }

  /** Shows the pieces under the view, and makes those around it ready. */
  updateMaps(mapRect: Readonly<Rect>, viewRect: Readonly<Rect>) {
    if (contains(this.loadedRect, viewRect)) return
    const size = gameData.MAP_TILE_SIZE
    const shown = findBlock(mapRect, viewRect)
    const near: Block = {
      startRow: Math.max(shown.startRow - 1, 0),
      startCol: Math.max(shown.startCol - 1, 0),
      endRow: Math.min(shown.endRow + 1, Math.ceil(mapRect.height / size)),
      endCol: Math.min(shown.endCol + 1, Math.ceil(mapRect.width / size)),
    }
    this.loadedRect = areaOf(shown)
    this.nearRect = areaOf(near)
    this.bringToFront(near)
    this.bringToFront(shown)
    for (const tile of this.tiles.values()) {
      tile.isCurrentShow = isIn(shown, tile)
      tile.isNear = isIn(near, tile)
      tile.flesh()
    }
  }

  /** The inside of the map, from where the player stands outwards, after everything that he sees. */
  preLoad() {
    const map = this._sceneInfo.sceneModule.mapEntry.ground
    if (!map) return
    const size = gameData.MAP_TILE_SIZE
    const lastRow = Math.floor(map.height / size) - 2
    const lastCol = Math.floor(map.width / size) - 2
    const added: MapTile[] = []
    for (let row = 1; row < lastRow; row++) {
      for (let col = 1; col < lastCol; col++) {
        if (!this.tiles.has(`${row}_${col}`)) added.push(this.addTile(row, col))
      }
    }
    const middleRow = (this.loadedRect.y + this.loadedRect.height / 2) / size - 0.5
    const middleCol = (this.loadedRect.x + this.loadedRect.width / 2) / size - 0.5
    const distance = ({ row, col }: MapTile) => Math.hypot(row - middleRow, col - middleCol)
    this.loadQueue.push(...added.sort((one, other) => distance(one) - distance(other)))
  }

  /** Maps may share their picture. */
  clear() {
    if (gameData.preMapPath === gameData.currentMapPath) return
    for (const tile of this.tiles.values()) tile.dispose()
    this.tiles.clear()
    this.loadQueue.length = 0
    this.loadedRect = this.nearRect = NOWHERE
    this.loadedAhead = null
  }

  /** One by one, so that the last of them is loaded first. */
  private bringToFront({ startRow, startCol, endRow, endCol }: Block) {
    for (let row = startRow; row < endRow; row++) {
      for (let col = startCol; col < endCol; col++) {
        const known = this.tiles.get(`${row}_${col}`)
        const tile = known ?? this.addTile(row, col)
        const place = this.loadQueue.indexOf(tile)
        if (known && place < 0) continue
        if (place >= 0) this.loadQueue.splice(place, 1)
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

/** The pieces under a view. */
function findBlock(mapRect: Readonly<Rect>, viewRect: Readonly<Rect>): Block {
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

/** On the map, in its pixels. */
function areaOf({ startRow, startCol, endRow, endCol }: Block): Rect {
  const size = gameData.MAP_TILE_SIZE
  return {
    x: startCol * size,
    y: startRow * size,
    width: (endCol - startCol) * size,
    height: (endRow - startRow) * size,
  }
}

function isIn({ startRow, startCol, endRow, endCol }: Block, { row, col }: MapTile) {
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
