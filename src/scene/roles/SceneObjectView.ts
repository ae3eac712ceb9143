import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { BatchEffect } from '../../render/BatchEffect'
import { QVNode } from '../../ui/widgets/QVNode'
import type { QVSprite } from '../../ui/widgets/QVSprite'
import type { SceneController } from '../map/SceneController'
import type { SceneObjectLayer } from '../map/SceneObjectLayer'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import { SceneNameLabelView } from './SceneNameLabelView'

/** Where a view is before its first frame on the map. */
const OFFSCREEN: Readonly<Point> = { x: -1000, y: -1 }

/** The height of the name over a player on foot, in pixels above his feet. */
export const NAME_HEIGHT = 135
/** The z-order of a new figure until the objects are sorted by depth. */
export const FIGURE_Z_ORDER = 2

/** The view of a scene object. Its shadow and its selection ring lie in layers that all objects share. */
export class SceneObjectView<Info extends SceneObjectInfo = SceneObjectInfo> extends QVNode {
  protected _info!: Info
  protected _controller!: SceneController
  /** The layer in which the views of all scene objects stand. */
  protected _soController!: SceneObjectLayer
  protected _nameView: SceneNameLabelView | null = null
  protected _shadow: QVSprite | null = null
  protected _selectView: QVSprite | null = null
  /** The effect that represents an object without a figure. It stands in the layer of the figures. */
  protected showEffect: BatchEffect | null = null
  /** Null until `setShown` is called for the first time. */
  private _shown: boolean | null = null
  private _zIndex = 0

  constructor() {
    super()
    this.setPosition(OFFSCREEN.x, OFFSCREEN.y)
  }

  initView(info: Info, controller: SceneController) {
    this._info = info
    this._controller = controller
    this._soController = controller.sceneModule.mapController.getSoController()
    this.updateContentSize()
    this.addListeners()
    this.createView()
    this.updateName()
    if (this.showShadow()) this.createShadow()
  }

  getRoleInfo() {
    return this._info
  }

  getPos() {
    return this._info.getPos()
  }

  setPos(point: Readonly<Point>) {
    this._info.setPos(point)
    this._soController.moveSceneObj(this)
  }

  // ---- on the screen or not

  setShown(value: boolean) {
    if (this._shown === value) return
    this._shown = value
    if (value) this.onShow()
    else this.onHide()
  }

  override isShown() {
    return this._shown === true
  }

  protected onShow() {
    this._soController.addSceneObj(this)
    if (this._shadow && !this._shadow.parent) facade.layerManager.shadowContainer.addChild(this._shadow)
    this.showEffect?.addToContainer()
    this.updateName()
    this.selectHandler()
  }

  /** Removes all parts of the view from the shared layers. */
  protected onHide() {
    this._soController.removeSceneObj(this)
    this._shadow?.removeFromParent()
    this.showEffect?.removeFromContainer()
    this._nameView?.hide()
    this.clearSelectView()
  }

  // ---- events of the model

  protected addListeners() {
    this._info.addEventListener(EventNames.playerInfo_move, this.moveHandler, this)
    this._info.addEventListener(EventNames.playerInfo_dir, this.dirHandler, this)
    this._info.addEventListener(EventNames.playerInfo_select, this.selectHandler, this)
  }

  protected removeListeners() {
    this._info.removeEventListener(EventNames.playerInfo_move, this.moveHandler, this)
    this._info.removeEventListener(EventNames.playerInfo_dir, this.dirHandler, this)
    this._info.removeEventListener(EventNames.playerInfo_select, this.selectHandler, this)
  }

  protected moveHandler() {
    this._soController.moveSceneObj(this)
    const { x, y } = this._info.getPos()
    this._shadow?.setPosition(x, -y)
    this._selectView?.setPosition(x, -y)
    this.showEffect?.move(x, y)
  }

  protected dirHandler() {}

  protected selectHandler() {
    if (!this._info.isSelected()) this.clearSelectView()
    else if (this.isShown() && this.showSelectImg()) this.showSelectView()
  }

  private showSelectView() {
    this._selectView = this._controller.showRoleSelectView(this.getSelectViewPath())
    this._selectView.opacity = 255
    const { x, y } = this._info.getPos()
    this._selectView.setPosition(x, -y)
  }

  private clearSelectView() {
    if (!this._selectView) return
    this._selectView = null
    this._controller.hideRoleSelectView(this.getSelectViewPath())
  }

  // ---- depth, set by `SceneObjectLayer`

  setZIndex(value: number) {
    if (value === this._zIndex) return
    this._zIndex = value
    this.updateZIndex(value)
  }

  protected updateZIndex(value: number) {
    this.zOrder = value
    this.showEffect?.setLocalZOrder(value)
  }

  // ---- the name

  protected updateName() {
    if (!this.isShowName()) {
      this._nameView?.hide()
      return
    }
    this._nameView ??= this.createNameLabel()
    this._nameView.move(0, this.getNameHeight())
    if (this.isShown()) this._nameView.show()
  }

  // ---- what subclasses change

  /** Sets the size of the area that reacts to taps. It reaches from the object's position upwards. */
  protected updateContentSize() {
    this.setContentSize(80, 100)
  }

  protected createView() {}

  /** Without `scale` the effect gets the scale in its table row. */
  protected createEffect(effectId: number, scale?: number) {
    const place = this._info.getPos()
    this.showEffect = facade.effectManager.make(effectId, { isOnMap: true, place, scale, autoDispose: false })
    this.showEffect?.addTo(facade.layerManager.characterContainer, FIGURE_Z_ORDER).play()
  }

  protected createShadow() {
    this._shadow = facade.displayFactory.newQVSprite()
    this._shadow.setFrame('sceneShadow.png')
    const { x, y } = this._info.getPos()
    this._shadow.setPosition(x, -y)
    facade.layerManager.shadowContainer.addChild(this._shadow)
  }

  protected createNameLabel(): SceneNameLabelView {
    return new SceneNameLabelView(this._info, this)
  }

  /** Whether the object has a shadow. */
  protected showShadow() {
    return false
  }

  protected isShowName() {
    return true
  }

  /** In pixels above the object's position. */
  protected getNameHeight() {
    return NAME_HEIGHT
  }

  /** Whether a ring marks the object while it is selected. */
  protected showSelectImg() {
    return false
  }

  /** The picture of the selection ring. */
  protected getSelectViewPath() {
    return ''
  }

  /** Whether the view reacts to taps. */
  responseMouse() {
    return this._info.canBeSelect()
  }

  /** Called when the player taps on the view. */
  doMouseClick() {}

  override dispose() {
    this.removeListeners()
    this.onHide()
    this._controller.sceneInfo.clearSelectObjWhenDead(this._info)
    this._nameView?.dispose()
    this._nameView = null
    this._shadow?.dispose()
    this._shadow = null
    this.showEffect?.dispose()
    this.showEffect = null
    super.dispose()
  }
}
