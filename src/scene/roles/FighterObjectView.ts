import { facade } from '../../core/roots'
import { AnimaTypeTable } from '../../data/AnimaTypeTable'
import { EventNames } from '../../data/EventNames'
import type { Color, Point } from '../../engine/geometry'
import type { BatchEffect } from '../../render/BatchEffect'
import { JumpBehavior } from '../combat/JumpBehavior'
import type { SceneController } from '../map/SceneController'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import { RoleNameView } from './RoleNameView'
import type { SceneNameLabelView } from './SceneNameLabelView'
import { NAME_HEIGHT } from './SceneObjectView'
import { WalkingObjectView } from './WalkingObjectView'

const BUFF_Z_ORDER = 20

/** The view of a player, monster or pet, with its attacks, jumps, death and buff effects. */
export class FighterObjectView<
  Info extends FighterObjectInfo = FighterObjectInfo,
> extends WalkingObjectView<Info> {
  private _buffEffect: BatchEffect | null = null
  private _buffEffectId = 0
  private _buffScale = 1
  private _jumpBehavior: JumpBehavior | null = null

  override initView(info: Info, controller: SceneController) {
    super.initView(info, controller)
    this._jumpBehavior = new JumpBehavior(this)
    this.stateUpdateHandler()
    this.buffUpdateHandler()
  }

  // ---- animations

  override cancelAnima() {
    if (this._info.isWalking) this.playWalk()
    else this.playStand()
  }

  override playWalk() {
    this.playAnima(AnimaTypeTable.walk)
  }

  playStand() {
    this.playAnima(AnimaTypeTable.stand)
  }

  playAttack() {
    this.playAnima(AnimaTypeTable.attack)
  }

  // ---- reactions

  playBehit() {}

  doShake() {}

  playDead() {
    this.cancelAnima()
  }

  /** A fighter who is knocked down stops walking. */
  playHitdown() {
    this._info.walkStop()
  }

  doJump(target: Readonly<Point>, jumpType: number) {
    this._jumpBehavior?.init(target, jumpType)
  }

  /** Null restores the figure's own colours. */
  setCharacterColor(color: Readonly<Color> | null) {
    this.character?.setColor(color)
  }

  /** A dead fighter is deselected. */
  protected doDead() {
    this.character?.stopAttack()
    this.playDead()
    this._controller.sceneInfo.clearSelectObjWhenDead(this._info)
  }

  // ---- events of the model

  protected override addListeners() {
    super.addListeners()
    const { stateInfo, buffInfo } = this._info
    stateInfo.addEventListener(EventNames.playerInfo_stateUpdate, this.stateUpdateHandler, this)
    buffInfo.addEventListener(EventNames.playerInfo_updateBuff, this.buffUpdateHandler, this)
  }

  protected override removeListeners() {
    super.removeListeners()
    const { stateInfo, buffInfo } = this._info
    stateInfo.removeEventListener(EventNames.playerInfo_stateUpdate, this.stateUpdateHandler, this)
    buffInfo.removeEventListener(EventNames.playerInfo_updateBuff, this.buffUpdateHandler, this)
  }

  protected stateUpdateHandler() {
    if (this._info.stateInfo.getIsDead()) this.doDead()
    else this.cancelAnima()
  }

  protected buffUpdateHandler() {
    const { effect, scale } = this._info.buffInfo
    if (effect !== this._buffEffectId) {
      this._buffEffectId = effect
      this.showBuffEffect()
    }
    if (scale === this._buffScale) return
    this._buffScale = scale
    this.scaleValueUpdate()
  }

  private showBuffEffect() {
    this._buffEffect?.dispose()
    this._buffEffect = null
    if (this._buffEffectId <= 0) return
    this._buffEffect = facade.effectManager.make(this._buffEffectId, { autoDispose: false })
    this._buffEffect?.addTo(this, BUFF_Z_ORDER).play()
    this.scaleBuffEffect()
  }

  /** Buff effects are drawn for a player on foot, so they are scaled to the height of this fighter. */
  private scaleBuffEffect() {
    const effect = this._buffEffect
    if (!effect?.info) return
    const { scale, yoffset } = effect.info
    const relativeHeight = this.getNameHeight() / NAME_HEIGHT
    effect.setScale(relativeHeight * scale)
    // `move` adds the effect's offset unscaled, so only the difference to the scaled offset is given here.
    effect.move(0, relativeHeight * yoffset - yoffset)
  }

  /** Called whenever the figure's height may have changed. */
  protected override updateName() {
    super.updateName()
    this.scaleBuffEffect()
  }

  protected scaleValueUpdate() {
    this.character?.setScale(this.getTotalScale())
  }

  protected override getTotalScale() {
    return super.getTotalScale() * this._buffScale
  }

  protected override createNameLabel(): SceneNameLabelView {
    return new RoleNameView(this._info, this)
  }

  override dispose() {
    this._buffEffect?.dispose()
    this._buffEffect = null
    this._jumpBehavior?.dispose()
    this._jumpBehavior = null
    super.dispose()
  }
}
