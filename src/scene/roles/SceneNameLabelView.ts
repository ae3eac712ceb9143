import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import type { Node } from '../../engine/Node'
import type { QVLabel } from '../../ui/widgets/QVLabel'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'

/** Above the other parts of an object's view. */
const LABEL_Z_ORDER = 10
const SHADOW_WIDTH = 1

/** The name over a scene object. It ticks only while it is shown. */
export class SceneNameLabelView {
  protected _nameLabel: QVLabel | null = null
  protected _posX = -1
  protected _posY = -1
  protected _posDirty = true
  protected isShown = false
  private _nameDirty = true
  protected opacity = 255

  constructor(
    protected readonly _roleInfo: SceneObjectInfo,
    protected readonly _container: Node,
  ) {
    _roleInfo.addEventListener(EventNames.playerInfo_nameChange, this.nameChangeHandler, this)
  }

  tick() {
    this.updateLabels()
    if (!this._posDirty) return
    this._posDirty = false
    this.updateLabelPos()
  }

  /** Updates text and colour with the next frame. */
  setNameDirty() {
    this._nameDirty = true
    this._posDirty = true
  }

  move(x: number, y: number) {
    this._posX = x
    this._posY = y
    this.updateLabelPos()
  }

  show() {
    if (this.isShown) return
    this.isShown = true
    if (this._nameLabel) this._container.addChild(this._nameLabel, LABEL_Z_ORDER)
    this.updateLabelPos()
    facade.ticker.addTick(this.tick, this)
  }

  hide() {
    if (!this.isShown) return
    this.isShown = false
    facade.ticker.removeTick(this.tick, this)
    this._nameLabel?.removeFromParent()
  }

  setOpacity(value: number) {
    this.opacity = value
    if (this._nameLabel) this._nameLabel.opacity = value
  }

  dispose() {
    this.hide()
    this._roleInfo.removeEventListener(EventNames.playerInfo_nameChange, this.nameChangeHandler, this)
    this._nameLabel?.dispose()
    this._nameLabel = null
  }

  protected updateLabels() {
    if (!this._nameDirty) return
    this._nameDirty = false
    this._nameLabel ??= this.addLabel()
    this._nameLabel.text = this._roleInfo.getName()
    this._nameLabel.color = this._roleInfo.getNameColor()
    this._nameLabel.opacity = this.opacity
  }

  protected updateLabelPos() {
    this._nameLabel?.setPosition(this._posX, this._posY)
  }

  /** With a shadow, so that it can be read on any ground. */
  protected addLabel() {
    const label = facade.displayFactory.newQVLabel()
    label.setShadow(ColorType.black, 0, -1, SHADOW_WIDTH)
    this._container.addChild(label, LABEL_Z_ORDER)
    return label
  }

  private nameChangeHandler() {
    if (!this._nameLabel) return
    this._nameLabel.text = this._roleInfo.getName()
    this._posDirty = true
  }
}
