import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { ObjectViewController } from './ObjectViewController'
import { SceneChenZhu } from './SceneChenZhu'
import { ScenePlayerView } from './ScenePlayerView'
import { SelfScenePlayer } from './SelfScenePlayer'

/** Shows the players, and in the city the statue of its king. */
export class ScenePlayerController extends ObjectViewController<ScenePlayerInfo, ScenePlayerView> {
  /** The local player's view. */
  selfPlayer: SelfScenePlayer | null = null
  /** The statue of the city's king. */
  chenZhuPlayer: SceneChenZhu | null = null

  constructor(sceneController: SceneController) {
    const { scenePlayerList } = sceneController.sceneInfo
    super(sceneController, scenePlayerList, EventNames.sceneInfo_addPlayer, EventNames.sceneInfo_removePlayer)
    scenePlayerList.addEventListener(EventNames.sceneInfo_chenZhuUpdate, this.chenZhuUpdateHandler, this)
    facade.dispatcher.addEventListener(EventNames.setting_showPlayerChange, this.showOtherChangeHandler, this)
  }

  getPlayer(userId: number) {
    const info = this.sceneInfo.scenePlayerList.getPlayer(userId)
    return info && this.getView(info)
  }

  /** The first tap selects a player, the second one attacks. */
  playerClick(view: ScenePlayerView) {
    const { sceneInfo, sceneModule } = this
    const { targeting } = sceneInfo
    const info = view.getRoleInfo()
    if (view === this.chenZhuPlayer) sceneModule.scenePanelController.showCityKingPanel()
    else if (targeting.target === info) targeting.attackObject(info)
    else targeting.select(info)
  }

  override clear() {
    super.clear()
    if (gameData.currentMapId !== gameData.allTemplates.mapTemplateList.CITY_ID) this.clearChenZhu()
  }

  protected override makeView(info: ScenePlayerInfo) {
    if (!(info instanceof SelfScenePlayerInfo)) return new ScenePlayerView()
    this.selfPlayer = new SelfScenePlayer()
    return this.selfPlayer
  }

  protected override checkShow(info: ScenePlayerInfo) {
    return this.sceneModule.roleVisibleTester.checkPlayerShow(info)
  }

  protected override removeView(info: ScenePlayerInfo) {
    if (this.selfPlayer && this.getView(info) === this.selfPlayer) this.selfPlayer = null
    super.removeView(info)
  }

  /** Called when a buff may have made a player invisible, or visible again. */
  updateVisible(info: ScenePlayerInfo) {
    const isShown = this.checkShow(info)
    const view = this.getView(info)
    if (!view || view.isShown() === isShown) return
    view.setShown(isShown)
    this.sceneModule.scenePetController.updateFigureList()
  }

  /** Called when the player has switched other players on or off in the settings. Their pets go with them. */
  private showOtherChangeHandler() {
    for (const [info, view] of this.views) view.setShown(this.checkShow(info))
    this.sceneModule.scenePetController.updateFigureList()
  }

  // ---- the statue

  /** Called when the server has sent who is the city's king (城主). His statue stands only in the city. */
  private chenZhuUpdateHandler() {
    if (gameData.currentMapId === gameData.allTemplates.mapTemplateList.CITY_ID) this.createChenZhu()
  }

  /** Adds the statue of the city's king (城主). */
  createChenZhu() {
    this.clearChenZhu()
    const { chenZhuPlayer } = this.sceneInfo.scenePlayerList
    if (!chenZhuPlayer) return
    this.chenZhuPlayer = new SceneChenZhu()
    this.chenZhuPlayer.initView(chenZhuPlayer, this.sceneController)
    this.chenZhuPlayer.setShown(true)
  }

  /** Removes the statue of the city's king. */
  clearChenZhu() {
    this.chenZhuPlayer?.dispose()
    this.chenZhuPlayer = null
  }
}
