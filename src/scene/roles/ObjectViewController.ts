import type { EventDispatcher } from '../../core/EventDispatcher'
import type { GameEvent } from '../../core/GameEvent'
import type { SceneController } from '../map/SceneController'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import type { SceneObjectView } from './SceneObjectView'

/** Shows the objects of one kind: their views come and go with their models. */
export abstract class ObjectViewController<Info extends SceneObjectInfo, View extends SceneObjectView<Info>> {
  /** By the models, since the next object may take the id of one that is still to be seen. */
  protected readonly views = new Map<Info, View>()

  /** The list tells of each model that comes, and of each that goes unless that is told in another way. */
  constructor(
    protected readonly sceneController: SceneController,
    list: EventDispatcher,
    addEvent: number,
    removeEvent?: number,
  ) {
    list.addEventListener(addEvent, this.addHandler, this)
    if (removeEvent) list.addEventListener(removeEvent, this.removeHandler, this)
  }

  getView(info: Info) {
    return this.views.get(info)
  }

  /** Another map, or none. */
  clear() {
    for (const info of [...this.views.keys()]) this.removeView(info)
  }

  protected get sceneModule() {
    return this.sceneController.sceneModule
  }

  protected get sceneInfo() {
    return this.sceneController.sceneInfo
  }

  /** Nothing for what is not to be seen. */
  protected abstract makeView(info: Info): View | null

  protected abstract checkShow(info: Info): boolean

  protected addHandler({ data: info }: GameEvent<Info>) {
    if (!info) return
    this.removeView(info)
    const view = this.makeView(info)
    if (!view) return
    this.views.set(info, view)
    view.initView(info, this.sceneController)
    view.setShown(this.checkShow(info))
  }

  protected removeHandler({ data: info }: GameEvent<Info>) {
    if (info) this.removeView(info)
  }

  protected removeView(info: Info) {
    const view = this.views.get(info)
    this.views.delete(info)
    view?.dispose()
  }
}
