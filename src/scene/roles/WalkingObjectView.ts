import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import type { WalkingObjectInfo } from '../models/WalkingObjectInfo'
import { FigureObjectView } from './FigureObjectView'

/** Of somebody behind a tree or a roof. */
const COVERED = 100
const FULL = 255

/** Shows somebody who walks. Behind things of the map he is seen through them. */
export class WalkingObjectView<
  Info extends WalkingObjectInfo = WalkingObjectInfo,
> extends FigureObjectView<Info> {
  private _alphaState = false

  override initView(info: Info, controller: SceneController) {
    super.initView(info, controller)
    this.updateAlpha()
  }

  playWalk() {}

  /** In pixels upwards, from where the figure stands; its next step puts it back. */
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

  /** The ring comes from others, who may have left it in another state. */
  protected override selectHandler() {
    super.selectHandler()
    if (this._alphaState && this._selectView) this._selectView.opacity = COVERED
  }

  protected override updateName() {
    super.updateName()
    if (this._alphaState) this._nameView?.setOpacity(COVERED)
  }

  private updateAlpha() {
    const { ground } = this._info.sceneModule.mapEntry
    if (!ground) return
    const { x, y } = this._info.getPos()
    const isCovered = ground.getValue(x, y) === CommonStaticType.mapBlock_alpha
    if (isCovered === this._alphaState) return
    this._alphaState = isCovered
    this.setAlpha(isCovered ? COVERED : FULL)
  }

  private setAlpha(value: number) {
    this._nameView?.setOpacity(value)
    if (this._selectView) this._selectView.opacity = value
    this.character?.setAlpha(value)
  }
}
