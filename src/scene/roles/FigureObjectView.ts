import type { Anima } from '../../render/AnimaTypeTable'
import type { CharacterFigure } from '../../render/CharacterFigure'
import type { SceneController } from '../map/SceneController'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import { SceneObjectView } from './SceneObjectView'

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

  protected updateCharacterPos() {
    const { x, y } = this._info.getPos()
    this.character?.move(x, -y)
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
