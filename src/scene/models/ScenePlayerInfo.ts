import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { Color, Point } from '../../engine/geometry'
import type { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import type { SceneModule } from '../SceneModule'
import { FighterObjectInfo } from './FighterObjectInfo'

/** Half way up the figure, riding or not. */
const HIT_HEIGHT = 50

/** As `LayerManager.getBatchNodeByType` counts. */
const FOOT_PRINTS = 1

/** A player on the map. */
export class ScenePlayerInfo extends FighterObjectInfo {
  /** The title over the player's head. */
  currentTitleId = 0
  /** What the player is gathering; -1 is nothing. */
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

  /** With his pet. */
  override putTo(place: Readonly<Point>) {
    super.putTo(place)
    this.sceneModule.sceneInfo.scenePetList.getPet(this.getObjId())?.catchUp()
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

  /** Red for whom the self player fights here, also while nothing can hurt him: it is seldom written anew. */
  override getNameColor(): Readonly<Color> {
    const { sceneInfo, attackTester } = this.sceneModule
    if (sceneInfo.scenePlayerList.chenZhuPlayer === this) return ColorType.purple
    return attackTester.isFoe(this) ? ColorType.red : ColorType.nameBlue
  }

  /** Some players leave prints that stay behind for a moment. */
  override createFootEffect() {
    const { advanceTemplateList, copyTemplateList } = gameData.allTemplates
    const { characterInfo } = this.figureInfo
    const stage = characterInfo.getZuji()
    if (stage === 0 || characterInfo.getIsBuffChange()) return
    if (!copyTemplateList.isShowZuJi(gameData.copyInfo.currentId)) return
    if (!this.sceneModule.scenePlayerController.getPlayer(this.getObjId())?.isShown()) return
    const print = advanceTemplateList.getStageInfo(CommonStaticType.style_Foot, stage)
    if (!print) return
    const { source_neverClear } = CommonStaticType
    const effect = facade.effectManager.create(
      print.figureId,
      true,
      this.getPos(),
      true,
      null,
      false,
      source_neverClear,
    )
    effect?.addTo(facade.layerManager.getBatchNodeByType(effect.getPath(), FOOT_PRINTS)).play()
  }

  clearFigureInfo() {
    this.figureInfo.dispose()
  }

  /** Who hears of the end still finds the figure. */
  override dispose() {
    super.dispose()
    this.clearFigureInfo()
  }
}
