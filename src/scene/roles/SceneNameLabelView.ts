import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import type { Node } from '../../engine/Node'
import type { QVLabel } from '../../ui/widgets/QVLabel'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'

/** Above the other things in the view of an object. */
const LABEL_ORDER = 10
const RIM = 1

/** The name over something on the map. While it is hidden it does nothing. */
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

  /** Text and colour are read anew with the next frame. */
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
    if (this._nameLabel) this._container.addChild(this._nameLabel, LABEL_ORDER)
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

  /** To be read on grass, snow and roofs. */
  protected addLabel() {
    const label = facade.displayFactory.newQVLabel()
    label.setShadow(ColorType.black, 0, -1, RIM)
    this._container.addChild(label, LABEL_ORDER)
    return label
  }

  private nameChangeHandler() {
    if (!this._nameLabel) return
    this._nameLabel.text = this._roleInfo.getName()
    this._posDirty = true
  }
}
