import { facade } from '../../core/roots'
import type { Anima } from '../../data/AnimaTypeTable'
import { DirType } from '../../data/DirType'
import type { FigureTemplateInfo } from '../../data/templates/FigureTemplateList'
import { CharacterFigure } from '../../render/CharacterFigure'
import type { CharacterInfo } from '../../render/CharacterInfo'
import type { SceneController } from '../map/SceneController'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import { FIGURE_ORDER, SceneObjectView } from './SceneObjectView'

/** As the tables number them. */
const faces: Readonly<Record<number, number>> = {
  1: DirType.rightBottom,
  2: DirType.leftBottom,
  3: DirType.rightTop,
  4: DirType.leftTop,
}

/** Shows somebody with a figure, which stands in a layer that all figures share. */
export class FigureObjectView<Info extends SceneObjectInfo = SceneObjectInfo> extends SceneObjectView<Info> {
  /** Whoever has one makes it. */
  character: CharacterFigure | null = null

  override initView(info: Info, controller: SceneController) {
    super.initView(info, controller)
    this.cancelAnima()
  }

  /** Whether the figure begins with it. */
  playAnima(action: Anima) {
    return this.character?.playAnima(action) ?? false
  }

  /** Back to what it does when it does nothing special. */
  cancelAnima() {}

  /** The row that says how he is drawn; players are put together from several. */
  protected getFigureTemplate(): FigureTemplateInfo | null {
    return null
  }

  /** Without a direction of his own he looks where his row says. */
  protected createFigure(characterInfo: CharacterInfo, face?: number) {
    this.character = new CharacterFigure(characterInfo, this.cancelAnima, this)
    this.character.setScale(this.getTotalScale())
    this.updateCharacterPos()
    const dir = this._info.getDir() || faces[face ?? 0] || DirType.getRandomDiagonalDir()
    this.character.init(dir, facade.layerManager.characterContainer, FIGURE_ORDER)
  }

  protected getTotalScale() {
    return this.getFigureTemplate()?.getScale() ?? 1
  }

  protected updateCharacterPos() {
    const { x, y } = this._info.getPos()
    const figure = this.getFigureTemplate()
    this.character?.move(x + (figure?.getOffsetX() ?? 0), -y + (figure?.getOffsetY() ?? 0))
  }

  protected override updateContentSize() {
    const figure = this.getFigureTemplate()
    if (figure) this.setContentSize(figure.getPicWidth(), figure.getPicHeight())
    else super.updateContentSize()
  }

  protected override getNameHeight() {
    return this.getFigureTemplate()?.getPicHeight() ?? super.getNameHeight()
  }

  protected override showShadow() {
    return true
  }

  protected override moveHandler() {
    super.moveHandler()
    this.updateCharacterPos()
  }

  protected override updateZIndex(value: number) {
    super.updateZIndex(value)
    this.character?.setZIndex(value)
  }

  protected override dirHandler() {
    this.character?.updateDir(this._info.getDir())
  }

  protected override onShow() {
    super.onShow()
    this.character?.show()
  }

  protected override onHide() {
    super.onHide()
    this.character?.hide()
  }

  override dispose() {
    this.character?.dispose()
    this.character = null
    super.dispose()
  }
}
