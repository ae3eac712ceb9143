import type { EventDispatcher } from '../../core/EventDispatcher'
import type { GameEvent } from '../../core/GameEvent'
import type { SceneController } from '../map/SceneController'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import type { SceneObjectView } from './SceneObjectView'

/** Creates and removes the views of one kind of scene object as their models come and go. */
export abstract class ObjectViewController<Info extends SceneObjectInfo, View extends SceneObjectView<Info>> {
  /** Keyed by model, not by id: a new object may have the id of an old one that is still shown. */
  protected readonly views = new Map<Info, View>()

  /** `list` sends the events for new and removed objects. Without a `removeEvent` the subclass removes the views. */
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

  /** Called when the player enters a map or logs out. */
  clear() {
    for (const info of [...this.views.keys()]) this.removeView(info)
  }

  protected get sceneModule() {
    return this.sceneController.sceneModule
  }

  protected get sceneInfo() {
    return this.sceneController.sceneInfo
  }

  /** Null for objects that are never shown. */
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
