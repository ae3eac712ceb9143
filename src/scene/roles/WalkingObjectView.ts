import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import type { WalkingObjectInfo } from '../models/WalkingObjectInfo'
import { FigureObjectView } from './FigureObjectView'

/** The opacity of a figure behind a tree or a roof. */
const COVERED_OPACITY = 100
const FULL_OPACITY = 255

/** The view of an object that can walk. Behind trees and roofs it is translucent. */
export class WalkingObjectView<
  Info extends WalkingObjectInfo = WalkingObjectInfo,
> extends FigureObjectView<Info> {
  private _alphaState = false

  override initView(info: Info, controller: SceneController) {
    super.initView(info, controller)
    this.updateAlpha()
  }

  playWalk() {}

  /** Lifts the figure by `offset` pixels, until the next move. */
  setCharacterYOffset(offset: number) {
    this.updateCharacterPos()
    const { character } = this
    character?.move(character.getPosX(), character.getPosY() + offset)
  }

  protected override addListeners() {
    super.addListeners()
    this._info.addEventListener(EventNames.sceneInfo_walkStart, this.walkStartHandler, this)
    this._info.addEventListener(EventNames.sceneInfo_walkComplete, this.walkCompleteHandler, this)
  }

  protected override removeListeners() {
    super.removeListeners()
    this._info.removeEventListener(EventNames.sceneInfo_walkStart, this.walkStartHandler, this)
    this._info.removeEventListener(EventNames.sceneInfo_walkComplete, this.walkCompleteHandler, this)
  }

  protected walkStartHandler() {
    if (this.character) this.playWalk()
  }

  protected walkCompleteHandler() {
    if (this.character) this.cancelAnima()
  }

  protected override moveHandler() {
    super.moveHandler()
    this.updateAlpha()
  }

  /** All objects share the selection ring, so its opacity must be set again. */
  protected override selectHandler() {
    super.selectHandler()
    if (this._alphaState && this._selectView) this._selectView.opacity = COVERED_OPACITY
  }

  protected override updateName() {
    super.updateName()
    if (this._alphaState) this._nameView?.setOpacity(COVERED_OPACITY)
  }

  private updateAlpha() {
    const { mapData } = this._info.sceneModule.mapEntry
    if (!mapData) return
    const { x, y } = this._info.getPos()
    const isCovered = mapData.getValue(x, y) === CommonStaticType.mapBlock_alpha
    if (isCovered === this._alphaState) return
    this._alphaState = isCovered
    this.setAlpha(isCovered ? COVERED_OPACITY : FULL_OPACITY)
  }

  private setAlpha(value: number) {
    this._nameView?.setOpacity(value)
    if (this._selectView) this._selectView.opacity = value
    this.character?.setAlpha(value)
  }
}
