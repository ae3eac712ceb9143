import { LoadPriority } from '../../core/LoadPriority'
import { facade, gameData } from '../../core/roots'
import { type Anima, AnimaTypeTable } from '../../data/AnimaTypeTable'
import { EventNames } from '../../data/EventNames'
import { CharacterFigure } from '../../render/CharacterFigure'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { FighterObjectView } from './FighterObjectView'
import { followerKinds, PlayerFollower } from './PlayerFollower'
import { PlayerNameView } from './PlayerNameView'
import type { SceneNameLabelView } from './SceneNameLabelView'
import { FIGURE_Z_ORDER } from './SceneObjectView'
import { WeaponGlow } from './WeaponGlow'

/** From the feet to the middle of the picture. */
const FEET_TO_CENTER = 20

/** The view of a player, with the effects that accompany him and the light trail of his weapon. */
export class ScenePlayerView<Info extends ScenePlayerInfo = ScenePlayerInfo> extends FighterObjectView<Info> {
  protected readonly loadPriority: LoadPriority = LoadPriority.soon
  /** Above 0 only for the statue of the city's king. */
  protected readonly pedestalHeight: number = 0
  private readonly magicTreasure = new PlayerFollower(followerKinds.fabao)
  private readonly flyingSword = new PlayerFollower(followerKinds.shenJian)
  private readonly groundCircle = new PlayerFollower(followerKinds.zhengLing)
  private readonly weaponGlow = new WeaponGlow()
  /** The scale of the shape into which a buff has turned the player. */
  private _buffChangeScale = 1

  // ---- looks

  protected override createView() {
    const { characterInfo } = this._info.figureInfo
    this.character = new CharacterFigure(characterInfo, this.animaComplete, this, this.loadPriority)
    this.character.init(this._info.getDir(), facade.layerManager.characterContainer, FIGURE_Z_ORDER)
    this.updateCharacterPos()
    this.updateFollowerPos()
    this.updateStyle()
  }

  /** The figure has already handled this event: height and size are those of its new pictures. */
  protected styleUpdate() {
    this.updateStyle()
    this.cancelAnima()
    this.updateName()
    this.updateCharacterPos()
  }

  private updateStyle() {
    this.initFabao()
    this.initShenJian()
    this.initZhengLing()
    const { characterInfo } = this._info.figureInfo
    this._buffChangeScale = characterInfo.getIsBuffChange() ? characterInfo.getBuffChangeScale() : 1
    this.scaleValueUpdate()
  }

  protected override getTotalScale() {
    return super.getTotalScale() * this._buffChangeScale
  }

  protected override getNameHeight() {
    return this._info.figureInfo.characterInfo.getFigureHeight() + this.pedestalHeight
  }

  protected override createNameLabel(): SceneNameLabelView {
    return new PlayerNameView(this._info, this)
  }

  protected override buffUpdateHandler() {
    super.buffUpdateHandler()
    this._controller.sceneModule.scenePlayerController.updateVisible(this._info)
  }

  /** Also updates the icons for marriage and sworn brotherhood, which the server sends together with the name. */
  protected nickUpdate() {
    this._nameView?.setNameDirty()
  }

  // ---- accompanying effects: copies (dungeons) that hide them keep those that are already shown

  /** The magic treasure (法宝). */
  protected initFabao() {
    const { copyTemplateList } = gameData.allTemplates
    if (!copyTemplateList.isShowFabao(gameData.copyInfo.currentId)) return
    this.magicTreasure.setStage(this._info.figureInfo.characterInfo.getFabao())
  }

  /** The flying sword (神剑). */
  protected initShenJian() {
    const { copyTemplateList } = gameData.allTemplates
    if (!copyTemplateList.isShowShenJian(gameData.copyInfo.currentId)) return
    this.flyingSword.setStage(this._info.figureInfo.characterInfo.getShenJian())
  }

  /** The circle on the ground (阵灵). That of the local player is shown in all copies. */
  protected initZhengLing() {
    const { copyTemplateList } = gameData.allTemplates
    const isSelf = this._info.getObjId() === gameData.selfPlayerInfo?.userId
    if (!isSelf && !copyTemplateList.isShowZhenLing(gameData.copyInfo.currentId)) return
    this.groundCircle.setStage(this._info.figureInfo.characterInfo.getZhengLing())
  }

  // ---- position

  protected override moveHandler() {
    super.moveHandler()
    this.updateFollowerPos()
  }

  protected override updateCharacterPos() {
    const { x, y } = this._info.getPos()
    // Mounts and other shapes have their own height. During an attack a rider stands on the ground.
    const height = this._info.figureInfo.characterInfo.getYOffset() || FEET_TO_CENTER
    this.character?.move(x, -y + height + this.pedestalHeight)
  }

  private updateFollowerPos() {
    const pos = this._info.getPos()
    const y = pos.y - this.pedestalHeight
    this.groundCircle.move(pos.x, y)
    this.flyingSword.move(pos.x, y)
    this.magicTreasure.move(pos.x, y)
    this.weaponGlow.move(pos.x, pos.y)
  }

  protected override dirHandler() {
    super.dirHandler()
    this.weaponGlow.setDirection(this._info.getDir())
  }

  protected override onShow() {
    super.onShow()
    for (const part of this.listAttachedEffects()) part.show()
  }

  protected override onHide() {
    super.onHide()
    for (const part of this.listAttachedEffects()) part.hide()
  }

  private listAttachedEffects() {
    return [this.magicTreasure, this.groundCircle, this.flyingSword, this.weaponGlow]
  }

  // ---- animations

  override playAnima(action: Anima) {
    const isNew = super.playAnima(action)
    if (isNew) this.updateCharacterPos()
    return isNew
  }

  protected animaComplete() {
    this.cancelAnima()
  }

  override cancelAnima() {
    if (!this.character) return
    if (this._info.stateInfo.getIsDead()) this.playDead()
    else if (this._info.isWalking) this.playWalk()
    else this.playStand()
  }

  override playWalk() {
    if (this.playAnima(AnimaTypeTable.walk)) this.weaponGlow.stop()
  }

  override playStand() {
    if (this.playAnima(AnimaTypeTable.stand)) this.weaponGlow.stop()
  }

  override playDead() {
    if (this.playAnima(AnimaTypeTable.dead)) this.weaponGlow.stop()
  }

  override playAttack() {
    const isNewAttack = this.playAnima(AnimaTypeTable.attack)
    if (isNewAttack) this.startWeaponGlow()
    else this.beginNextStroke()
  }

  /** Players who are transformed by a buff have no weapon. */
  private startWeaponGlow() {
    this.weaponGlow.stop()
    const isTransformed = this._info.figureInfo.characterInfo.getIsBuffChange()
    if (!isTransformed) this.weaponGlow.start(this._info.getDir())
  }

  /** Called when the next attack begins while the animation of the previous one still runs. */
  private beginNextStroke() {
    const frame = this.character?.beginStroke() ?? null
    if (frame !== null) this.weaponGlow.restartAt(frame)
  }

  /** Cuts the attack animation short and returns to the default one. */
  stopAttack() {
    this.character?.stopAttack()
  }

  // ---- taps

  protected override showSelectImg() {
    return true
  }

  protected override getSelectViewPath() {
    return 'ui_redBottom.png'
  }

  override doMouseClick() {
    if (this.character) this._controller.sceneModule.scenePlayerController.playerClick(this)
  }

  // ---- listeners and disposal

  protected override addListeners() {
    super.addListeners()
    const { figureInfo } = this._info
    figureInfo.characterInfo.addEventListener(EventNames.playerInfo_styleReload, this.styleUpdate, this)
    figureInfo.addEventListener(EventNames.playerInfo_nick, this.nickUpdate, this)
  }

  protected override removeListeners() {
    super.removeListeners()
    const { figureInfo } = this._info
    figureInfo.characterInfo.removeEventListener(EventNames.playerInfo_styleReload, this.styleUpdate, this)
    figureInfo.removeEventListener(EventNames.playerInfo_nick, this.nickUpdate, this)
  }

  override dispose() {
    this.magicTreasure.clear()
    this.groundCircle.clear()
    this.flyingSword.clear()
    this.weaponGlow.dispose()
    super.dispose()
  }
}
