import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { Color, Point } from '../../engine/geometry'
import type { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import { MapEffectLayer, playOnMap } from '../mapEffects'
import type { SceneModule } from '../SceneModule'
import { FighterObjectInfo } from './FighterObjectInfo'

/** Effects of attacks are shown this far above the feet, riding or not. */
const HIT_HEIGHT = 50

/** A player on the map. */
export class ScenePlayerInfo extends FighterObjectInfo {
  /** The title over the player's head. */
  currentTitleId = 0
  /** Template id of what the player is gathering; 0 or -1 means nothing. */
  private _collectTemplateId = -1

  constructor(
    readonly figureInfo: FigurePlayerInfo,
    sceneModule: SceneModule,
  ) {
    super(sceneModule)
  }

  setCollectTemplateId(id: number) {
    this._collectTemplateId = id
  }

  getCollectTemplateId() {
    return this._collectTemplateId
  }

  setCurrentTitle(id: number) {
    if (this.currentTitleId === id) return
    this.currentTitleId = id
    this.tell(EventNames.playerInfo_titleChange)
  }

  /** The pet follows at once if it would be left behind. */
  override teleport(place: Readonly<Point>) {
    super.teleport(place)
    this.sceneModule.sceneInfo.scenePetList.getPet(this.getObjId())?.teleportIfLeftBehind()
  }

  override getHitPos(): Readonly<Point> {
    const { x, y } = this.getPos()
    return { x, y: y - HIT_HEIGHT }
  }

  override getObjType(): number {
    return CommonStaticType.soType_player
  }

  override getObjId() {
    return this.figureInfo.userId
  }

  override getName() {
    return this.figureInfo.nick
  }

  override getLevel() {
    return this.figureInfo.level
  }

  override getServerId() {
    return this.figureInfo.serverId
  }

  override getGodWeapon() {
    return this.figureInfo.characterInfo.getShenBin()
  }

  getCareer() {
    return this.figureInfo.career
  }

  /** Enemies are red even while they are invincible, because the colour is updated too seldom to show that. */
  override getNameColor(): Readonly<Color> {
    const { sceneInfo, attackTester } = this.sceneModule
    if (sceneInfo.scenePlayerList.chenZhuPlayer === this) return ColorType.purple
    return attackTester.isFoe(this) ? ColorType.red : ColorType.nameBlue
  }

  /** Players with a footprint stage (足迹) leave prints that fade after a moment. */
  override createFootEffect() {
    const stage = this.figureInfo.characterInfo.getZuji()
    if (stage === 0 || !this.leavesFootprints()) return
    const print = gameData.allTemplates.advanceTemplateList.getStageInfo(CommonStaticType.style_Foot, stage)
    if (print) playOnMap(print.figureId, this.getPos(), MapEffectLayer.footprints)
  }

  private leavesFootprints() {
    const isTransformed = this.figureInfo.characterInfo.getIsBuffChange()
    const isAllowedHere = gameData.allTemplates.copyTemplateList.isShowZuJi(gameData.copyInfo.currentId)
    const view = this.sceneModule.scenePlayerController.getPlayer(this.getObjId())
    return !isTransformed && isAllowedHere && view?.isShown() === true
  }

  clearFigureInfo() {
    this.figureInfo.dispose()
  }

  /** Listeners of `playerInfo_dispose` may still use the figure, so it is disposed of last. */
  override dispose() {
    super.dispose()
    this.clearFigureInfo()
  }
}
