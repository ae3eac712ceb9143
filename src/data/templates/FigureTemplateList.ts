import { gameData } from '../../core/roots'
import { i8, i16, i32, scaled, str, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** How a figure is drawn: a body, a weapon, a mount, a monster. */
export class FigureTemplateInfo extends wireRecord({
  id: i32,
  type: i8,
  _path: str,
  _offsetX: i16,
  _offsetY: i16,
  _scale: scaled(i8, 10),
  _pwidth: i16,
  _pheight: i16,
  /** Where blows land, from the foot; the map counts downwards, so it is below 0. */
  _hitPos: i16,
  /** Who stands in while the extension packages are missing; 0 is nobody. */
  defaultFigure: i32,
  frameType: i8,
  windowOffsetY: i16,
  windowScale: scaled(i8, 10),
}) {
  private standIn?: FigureTemplateInfo

  /** The row to draw. */
  getFigureTemplate(): FigureTemplateInfo {
    if (this.defaultFigure <= 0 || !gameData.needLoadExtSource()) return this
    this.standIn ??= gameData.allTemplates.figureTemplateList.getFigure(this.defaultFigure) ?? this
    return this.standIn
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

/** The figures. */
export class FigureTemplateList extends TemplateList {
  // The frame layouts of sheets that are not a player's.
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
