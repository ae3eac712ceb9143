import { gameData } from '../../core/roots'
import { i8, i16, i32, scaled, str, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** How a body, a weapon, a mount or a monster is drawn: its sprite sheet, offset and size. */
export class FigureTemplateInfo extends wireRecord({
  id: i32,
  type: i8,
  _path: str,
  _offsetX: i16,
  _offsetY: i16,
  _scale: scaled(i8, 10),
  _pwidth: i16,
  _pheight: i16,
  /** Where attacks hit the character, relative to its feet. Negative values are above them. */
  _hitPos: i16,
  /** The figure that replaces this one while the extension packs are not downloaded; 0 is none. */
  defaultFigure: i32,
  /** The frame layout of the sprite sheet: 0, or one of the types in `FigureTemplateList`. */
  frameType: i8,
  // For figures in panels
  windowOffsetY: i16,
  windowScale: scaled(i8, 10),
}) {
  private defaultTemplate?: FigureTemplateInfo

  /** This figure, or its default figure while the extension packs are not downloaded. */
  getFigureTemplate(): FigureTemplateInfo {
    if (this.defaultFigure <= 0 || !gameData.needLoadExtSource()) return this
    this.defaultTemplate ??= gameData.allTemplates.figureTemplateList.getFigure(this.defaultFigure) ?? this
    return this.defaultTemplate
  }

  getType() {
    return this.getFigureTemplate().type
  }

  getPicPath() {
    return this.getFigureTemplate()._path
  }

  getOffsetX() {
    return this.getFigureTemplate()._offsetX
  }

  getOffsetY() {
    return this.getFigureTemplate()._offsetY
  }

  getScale() {
    return this.getFigureTemplate()._scale
  }

  /** How far the feet are below the middle of the picture. `getOffsetY` is for the figure on the map, in its scale. */
  getFootOffset() {
    return this.getOffsetY() / this.getScale()
  }

  getPicWidth() {
    return this.getFigureTemplate()._pwidth
  }

  getPicHeight() {
    return this.getFigureTemplate()._pheight
  }

  getHitPosY() {
    return this.getFigureTemplate()._hitPos
  }
}

export class FigureTemplateList extends TemplateList {
  // Values of `frameType`, for sprite sheets with another frame layout than a player's
  readonly monsterFigure = 1
  readonly petFigure = 2

  private readonly list = new Map<number, FigureTemplateInfo>()

  override parseItem() {
    const info = new FigureTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getFigure(id: number) {
    return this.list.get(id)
  }
}
