import type { CollectInfo } from '../models/CollectInfo'
import { SceneObjectView } from './SceneObjectView'

const NAME_OFFSET_Y = 12

/** The view of a collect point. Some have no picture, only a name. */
export class SceneCollect extends SceneObjectView<CollectInfo> {
  protected override createView() {
    if (this.hasPicture) this.createEffect(Number(this._info.template?.picPath))
  }

  protected override updateContentSize() {
    const { template } = this._info
    if (template && this.hasPicture) this.setContentSize(template.width, template.height)
    else this.setContentSize(0, 0)
  }

  protected override getNameHeight() {
    return (this._info.template?.height ?? 0) + NAME_OFFSET_Y
  }

  protected override showShadow() {
    return this.hasPicture
  }

  /** A tap on a collect point that the player cannot gather goes to the ground below, so that he can walk there. */
  override responseMouse() {
    const { selfPlayer } = this._controller.sceneInfo.scenePlayerList
    return selfPlayer !== null && this._info.canCollect(selfPlayer)
  }

  override doMouseClick() {
    this._controller.sceneModule.sceneCollectController.collectClick(this)
  }

  private get hasPicture() {
    return !!this._info.template?.picPath
  }
}
