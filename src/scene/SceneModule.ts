import { ModuleBase } from '../core/ModuleBase'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { EventNames } from '../data/EventNames'
import { engine } from '../engine/engine'
import { ScenePanelController } from '../features/hud/ScenePanelController'
import { NewlyBehavior } from '../features/tasks/NewlyBehavior'
import { AttackTester } from './AttackTester'
import { ConnectionWatch } from './ConnectionWatch'
import { FlyTester } from './FlyTester'
import { JumpTester } from './JumpTester'
import { MapEntry } from './MapEntry'
import { MapEntryTimeout } from './MapEntryTimeout'
import { MapShakeBehavior } from './MapShakeBehavior'
import { MapTester } from './MapTester'
import { MapController } from './map/MapController'
import { SceneController } from './map/SceneController'
import type { FighterObjectInfo } from './models/FighterObjectInfo'
import { MonsterInfo } from './models/MonsterInfo'
import { PickupTester } from './PickupTester'
import { RoleVisibleTester } from './RoleVisibleTester'
import { SceneCollectController } from './roles/SceneCollectController'
import { SceneDropController } from './roles/SceneDropController'
import { SceneGateController } from './roles/SceneGateController'
import { SceneMonsterController } from './roles/SceneMonsterController'
import { SceneNpcController } from './roles/SceneNpcController'
import { ScenePetController } from './roles/ScenePetController'
import { ScenePlayerController } from './roles/ScenePlayerController'
import { SceneInfo } from './SceneInfo'
import { SceneMessageSender } from './SceneMessageSender'
import { WalkTester } from './walk/WalkTester'

/** Where the loading bar of a map starts. */
const LOADING_START_PERCENT = 10

/** The game world around the player. Its parts reach each other through this class. */
export class SceneModule extends ModuleBase {
  private newlyBehavior?: NewlyBehavior
  readonly mapEntry = new MapEntry(this)
  sceneInfo!: SceneInfo
  sceneController!: SceneController
  scenePanelController!: ScenePanelController
  mapController!: MapController
  sceneMessageSender!: SceneMessageSender
  mapEntryTimeout!: MapEntryTimeout

  // The views, kind by kind
  scenePlayerController!: ScenePlayerController
  sceneNpcController!: SceneNpcController
  sceneCollectController!: SceneCollectController
  sceneMonsterController!: SceneMonsterController
  sceneGateController!: SceneGateController
  sceneDropController!: SceneDropController
  scenePetController!: ScenePetController

  roleVisibleTester!: RoleVisibleTester
  walkTester!: WalkTester
  mapTester!: MapTester
  flyTester!: FlyTester
  attackTester!: AttackTester
  pickupTester!: PickupTester
  jumpTester!: JumpTester
  mapShakeBehavior!: MapShakeBehavior

  /**
   * The order matters, since later parts use earlier ones in their constructors: first the model, then the controllers
   * of scene, panels and map, the message sender, the views in the order above, and the testers.
   */
  override setup(data?: unknown) {
    this.sceneInfo = new SceneInfo(this)
    gameData.warDatas.setSceneInfo(this.sceneInfo)
    this.sceneController = new SceneController(this)
    this.scenePanelController = new ScenePanelController(this)
    this.scenePanelController.init()
    this.mapController = new MapController(this)
    this.sceneMessageSender = new SceneMessageSender(this)
    this.scenePlayerController = new ScenePlayerController(this.sceneController)
    this.sceneNpcController = new SceneNpcController(this.sceneController)
    this.sceneCollectController = new SceneCollectController(this.sceneController)
    this.sceneMonsterController = new SceneMonsterController(this.sceneController)
    this.sceneGateController = new SceneGateController(this.sceneController)
    this.sceneDropController = new SceneDropController(this.sceneController)
    this.scenePetController = new ScenePetController(this.sceneController)
    this.roleVisibleTester = new RoleVisibleTester(this)
    this.walkTester = new WalkTester(this)
    this.mapTester = new MapTester(this)
    this.flyTester = new FlyTester(this)
    this.attackTester = new AttackTester(this)
    this.pickupTester = new PickupTester(this)
    this.jumpTester = new JumpTester(this)
    this.mapShakeBehavior = new MapShakeBehavior()
    this.mapEntryTimeout = new MapEntryTimeout(this)
    new ConnectionWatch(this)
    facade.dispatcher.addEventListener(EventNames.common_clearAllData, this.clearData, this)
    this.reenter(data)
  }

  /** Plays the scripted stories in the copies (dungeons) for new players. */
  getNewlyBehavior() {
    this.newlyBehavior ??= new NewlyBehavior(this)
    return this.newlyBehavior
  }

  /** Enters the map that the server has stored for the player. */
  override reenter(_data?: unknown) {
    this.sceneController.gotoMap(-1)
  }

  /** The server lets the player into a map. The position is not used: it comes again with the player's own record. */
  intoMap(_x: number, _y: number) {
    const { panelQuote, layerManager } = facade
    panelQuote.showLoadingPanel()
    panelQuote.setLoadingPercent(LOADING_START_PERCENT)
    layerManager.onSceneChange()
    this.clearViews()
    this.scenePanelController.clear()
    this.sceneInfo.onSceneChange()
    this.mapEntryTimeout.start()
    this.mapController.resetScene()
  }

  /** The view of a player, a monster or a pet, by type and id. */
  getAttackableRole(type: number, id: number) {
    switch (type) {
      case CommonStaticType.soType_player:
        return this.scenePlayerController.getPlayer(id)
      case CommonStaticType.soType_monster:
        return this.sceneMonsterController.getMonster(id)
      case CommonStaticType.soType_pet:
        return this.scenePetController.getPet(id)
      default:
        return undefined
    }
  }

  /**
   * The view of a fighter; undefined while the app is in the background. A respawned monster may have its corpse's id,
   * so monsters are looked up by their model.
   */
  getView(role: FighterObjectInfo) {
    if (engine.skipsAnimations) return undefined
    return role instanceof MonsterInfo
      ? this.sceneMonsterController.getView(role)
      : this.getAttackableRole(role.getObjType(), role.getObjId())
  }

  /** Called at logout. */
  clearData() {
    this.mapEntry.leaveMap()
    this.clearViews()
    this.scenePlayerController.clearChenZhu()
    this.scenePanelController.clearData()
    this.sceneInfo.clear()
    this.pickupTester.clear()
    this.mapController.resetScene()
    // The next login may lead to another server, which has another king.
    this.sceneInfo.scenePlayerList.clearChenZhuPlayer()
  }

  /** Views are always cleared before the models that they show. */
  private clearViews() {
    this.scenePlayerController.clear()
    this.sceneNpcController.clear()
    this.sceneMonsterController.clear()
    this.sceneGateController.clear()
    this.sceneDropController.clear()
    this.scenePetController.clear()
    this.sceneCollectController.clear()
  }
}
