import { facade } from '../../core/roots'
import type { Anima } from '../../data/AnimaTypeTable'
import { DirType } from '../../data/DirType'
import type { FigureTemplateInfo } from '../../data/templates/FigureTemplateList'
import { CharacterFigure } from '../../render/CharacterFigure'
import type { CharacterInfo } from '../../render/CharacterInfo'
import type { SceneController } from '../map/SceneController'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import { FIGURE_Z_ORDER, SceneObjectView } from './SceneObjectView'

/** The `face` numbers of the NPC and monster tables. */
const directionByFace: Readonly<Record<number, number>> = {
  1: DirType.rightBottom,
  2: DirType.leftBottom,
  3: DirType.rightTop,
  4: DirType.leftTop,
}

/** The view of an object with an animated figure. All figures stand in one shared layer. */
export class FigureObjectView<Info extends SceneObjectInfo = SceneObjectInfo> extends SceneObjectView<Info> {
  /** Created by the subclasses. */
  character: CharacterFigure | null = null

  override initView(info: Info, controller: SceneController) {
    super.initView(info, controller)
    this.cancelAnima()
  }

  /** Returns false if the animation is already running, or a running attack must not be interrupted. */
  playAnima(action: Anima) {
    return this.character?.playAnima(action) ?? false
  }

  /** Returns to the default animation, such as standing or walking. */
  cancelAnima() {}

  /** The table row with the figure's size, scale and offset. Null for players, whose figure has several parts. */
  protected getFigureTemplate(): FigureTemplateInfo | null {
    return null
  }

  /** An object without a direction of its own looks where its table row says (`face`), or in a random direction. */
  protected createFigure(characterInfo: CharacterInfo, face?: number) {
    this.character = new CharacterFigure(characterInfo, this.cancelAnima, this)
    this.character.setScale(this.getTotalScale())
    this.updateCharacterPos()
    const dirInTable = face === undefined ? undefined : directionByFace[face]
    const dir = this._info.getDir() || dirInTable || DirType.getRandomDiagonalDir()
    this.character.init(dir, facade.layerManager.characterContainer, FIGURE_Z_ORDER)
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

  protected override createShadow() {
    super.createShadow()
    this._shadow?.setScale(this.getFigureTemplate()?.getScale() ?? 1)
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
