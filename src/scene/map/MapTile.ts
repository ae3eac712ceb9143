import { LoadOrder } from '../../core/LoadOrder'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Node } from '../../engine/Node'

/** The pieces are shipped smaller than they are shown, and one pixel larger than their place, or seams would show. */
const SCALE = 513 / 358

/** One square piece of the map's picture. */
export class MapTile {
  /** Row, "_" and column: its name in the layer, and that of its file. */
  readonly path: string
  readonly sprite = facade.displayFactory.newQVSprite()
  /** It lies in the view. */
  isCurrentShow = false
  /** It lies so near to the view that the player may see it at any moment. */
  isNear = false
  /** Its picture is on its way. */
  isLoading = false
  /** The picture's path, once it was asked for. */
  textPath: string | null = null

  constructor(
    readonly row: number,
    readonly col: number,
    private readonly container: Node,
  ) {
    const size = gameData.MAP_TILE_SIZE
    this.path = `${row}_${col}`
    this.sprite.setPosition(size * (col + 0.5), -size * (row + 0.5))
    this.sprite.setScale(SCALE)
  }

  load() {
    if (this.textPath) return
    const path = facade.resPath.getMapPiecePath(gameData.currentMapPath, this.row, this.col)
    this.textPath = path
    this.isLoading = true
    const arrived = () => {
      this.isLoading = false
      this.updateTexture()
    }
    const { source_clearImmedia } = CommonStaticType
    facade.resourceManager.loadImageTo(this.sprite, path, arrived, source_clearImmedia, this.order)
  }

  private get order() {
    if (this.isCurrentShow) return LoadOrder.now
    return this.isNear ? LoadOrder.soon : LoadOrder.later
  }

  /** Shown now, it would be seen at once; a file that is missing is not waited for. */
  get isReady() {
    return (
      this.textPath !== null && !this.isLoading && facade.displayFactory.textureCache.isReady(this.textPath)
    )
  }

  /** The player will see it next. */
  prepare() {
    this.isCurrentShow = true
    if (this.isNear) return
    this.isNear = true
    this.updateTexture()
  }

  /** Only what lies in the view costs anything to draw, and only what is near it takes more room than its file. */
  flesh() {
    if (!this.isCurrentShow) this.sprite.removeFromParent()
    else if (!this.sprite.parent) this.container.addChild(this.sprite)
    this.updateTexture()
  }

  dispose() {
    if (this.textPath) {
      facade.displayFactory.textureCache.rest(this.textPath)
      facade.resourceManager.removeImageQuote(this.textPath, this.sprite)
    }
    this.sprite.dispose()
  }

  private updateTexture() {
    if (!this.textPath) return
    if (this.isLoading) facade.resourceManager.hurry(this.textPath, this.order)
    const { textureCache } = facade.displayFactory
    if (this.isNear) textureCache.wake(this.textPath)
    else textureCache.rest(this.textPath)
  }
}
