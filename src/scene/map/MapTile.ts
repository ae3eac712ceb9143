import { LoadPriority } from '../../core/LoadPriority'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'

/** The size of the stored tile pictures, which are enlarged when they are shown. */
const PICTURE_SIZE = 358
/** Tiles are shown a pixel larger than their place, which hides the seams between them. */
const OVERLAP = 1

/** One square tile of the map's picture. */
export class MapTile {
  /** Row and column, such as "3_4". The tile's file has this name. */
  readonly path: string
  /** In map coordinates, with y downwards. */
  readonly center: Readonly<Point>
  readonly sprite = facade.displayFactory.newQVSprite()
  /** Whether the tile lies in the view. */
  isCurrentShow = false
  /** Whether the tile lies in the view or right beside it, so that its picture must be ready. */
  isNear = false
  isLoading = false
  /** The path of the picture; null until it is requested. */
  textPath: string | null = null

  constructor(
    readonly row: number,
    readonly col: number,
    private readonly container: Node,
  ) {
    const size = gameData.MAP_TILE_SIZE
    this.path = `${row}_${col}`
    this.center = { x: size * (col + 0.5), y: size * (row + 0.5) }
    this.sprite.setPosition(this.center.x, -this.center.y)
    this.sprite.setScale((size + OVERLAP) / PICTURE_SIZE)
  }

  get isRequested() {
    return this.textPath !== null
  }

  load() {
    if (this.isRequested) return
    const path = facade.resPath.getMapPiecePath(gameData.currentMapPath, this.row, this.col)
    this.textPath = path
    this.isLoading = true
    const onLoad = () => {
      this.isLoading = false
      this.updateTexture()
    }
    const { source_clearImmedia } = CommonStaticType
    facade.resourceManager.loadImageTo(this.sprite, path, onLoad, source_clearImmedia, this.loadPriority)
  }

  private get loadPriority() {
    if (this.isCurrentShow) return LoadPriority.now
    return this.isNear ? LoadPriority.soon : LoadPriority.later
  }

  /** Whether the tile can be drawn now. A missing file counts as ready. */
  get isReady() {
    return (
      this.textPath !== null && !this.isLoading && facade.displayFactory.textureCache.isReady(this.textPath)
    )
  }

  /** Called for tiles that are about to come into view. */
  prepareToShow() {
    this.isCurrentShow = true
    if (this.isNear) return
    this.isNear = true
    this.updateTexture()
  }

  /** Refreshes the tile: it is drawn only in the view, and keeps its decoded picture only near the view. */
  flesh() {
    if (!this.isCurrentShow) this.sprite.removeFromParent()
    else if (!this.sprite.parent) this.container.addChild(this.sprite)
    this.updateTexture()
  }

  dispose() {
    if (this.textPath) {
      facade.displayFactory.textureCache.keepOnlyFile(this.textPath)
      facade.resourceManager.removeImageQuote(this.textPath, this.sprite)
    }
    this.sprite.dispose()
  }

  private updateTexture() {
    if (!this.textPath) return
    if (this.isLoading) facade.resourceManager.raisePriority(this.textPath, this.loadPriority)
    const { textureCache } = facade.displayFactory
    if (this.isNear) textureCache.keepDecoded(this.textPath)
    else textureCache.keepOnlyFile(this.textPath)
  }
}
