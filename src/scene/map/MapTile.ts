import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Node } from '../../engine/Node'
import type { QVSprite } from '../../ui/widgets/QVSprite'

/** The pieces are shipped smaller than they are shown, and one pixel larger than their place, or seams would show. */
const SCALE = 513 / 358

/** One square piece of the map's picture. */
export class MapTile {
  /** Row, "_" and column: its name in the layer, and that of its file. */
  readonly path: string
  readonly sprite: QVSprite
  /** It lies in the view. */
  isCurrentShow = false
  /** The picture's path, once it was asked for. */
  textPath: string | null = null

  constructor(
    readonly row: number,
    readonly col: number,
    private readonly container: Node,
  ) {
    const size = gameData.MAP_TILE_SIZE
    this.path = `${row}_${col}`
    this.sprite = facade.displayFactory.newQVSprite()
    this.sprite.setPosition(size * (col + 0.5), -size * (row + 0.5))
    this.sprite.setScale(SCALE)
  }

  load() {
    if (this.textPath) return
    this.textPath = facade.resPath.getMapPiecePath(gameData.currentMapPath, this.row, this.col)
    facade.resourceManager.loadImageTo(this.sprite, this.textPath, null, CommonStaticType.source_clearImmedia)
  }

  /** Only what lies in the view costs anything to draw. */
  flesh() {
    if (!this.isCurrentShow) this.sprite.removeFromParent()
    else if (!this.sprite.parent) this.container.addChild(this.sprite)
  }

  dispose() {
    if (this.textPath) facade.resourceManager.removeImageQuote(this.textPath, this.sprite)
    this.sprite.dispose()
  }
}
