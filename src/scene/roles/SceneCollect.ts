import type { CollectInfo } from '../models/CollectInfo'
import { SceneObjectView } from './SceneObjectView'

const NAME_RISE = 12

/** Shows something to gather. Some things are nothing but a name. */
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
    return (this._info.template?.height ?? 0) + NAME_RISE
  }

  protected override showShadow() {
    return this.hasPicture
  }

  /** What he cannot gather does not keep him from walking there. */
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
