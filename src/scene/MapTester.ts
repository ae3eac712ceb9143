import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { FightMode } from '../data/FightMode'
import type { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import type { SceneModule } from './SceneModule'

/** A value of `StatInfo.welcomeState`: the welcome panel opens when a player without experience enters a map. */
const WELCOME_PANEL_PENDING = 2

/** Called when the player sees a new map: continues planned walks, and sets up fighting. */
export class MapTester {
  constructor(private readonly sceneModule: SceneModule) {}

  enterMapComplate() {
    console.log('地图数据加载完成', gameData.currentMapId)
    const { selfPlayerInfo, statInfo } = gameData
    if (!selfPlayerInfo) return
    if (selfPlayerInfo.exp === 0 && statInfo.welcomeState === WELCOME_PANEL_PENDING) {
      facade.dispatcher.tell(EventNames.welcome_awardPanel)
    }
    const plannedPath = selfPlayerInfo.scenePath
    this.runCopyExitTrigger(selfPlayerInfo)
    // The trigger may have started a teleport. Then the walk continues on the next map.
    if (selfPlayerInfo.scenePath === plannedPath) this.continueScenePath(selfPlayerInfo)
    runTeleportCallback(selfPlayerInfo)
    // Automatic fighting starts last, because every walk would end it.
    this.startOrStopAutoFight()
    this.updateMainMenu()
    if (this.isInCity) this.sceneModule.scenePlayerController.createChenZhu()
    facade.dispatcher.tell(EventNames.common_showFollowPanel)
  }

  /** Runs the trigger that was planned for the time after a copy (a dungeon). */
  private runCopyExitTrigger(selfPlayerInfo: SelfPlayerInfo) {
    const { copyInfo } = gameData
    const hasLeftCopy = copyInfo.lastId > 0 && copyInfo.currentId <= 0
    if (!hasLeftCopy) return
    const { outCopyTrigger } = selfPlayerInfo
    copyInfo.noReturnCopyId = outCopyTrigger ? copyInfo.lastId : 0
    copyInfo.lastId = copyInfo.currentId
    selfPlayerInfo.outCopyTrigger = null
    if (outCopyTrigger) facade.triggerManager.handlerList([outCopyTrigger])
  }

  /** Continues a walk over several maps: to the next gate, or on the last map to its goal. */
  private continueScenePath(selfPlayerInfo: SelfPlayerInfo) {
    const { scenePath } = selfPlayerInfo
    if (!scenePath || scenePath.length === 0) return
    // The first element stands for the gate or the teleport that has led here.
    scenePath.shift()
    const { walkTester } = this.sceneModule
    const [nextGate] = scenePath
    if (nextGate !== undefined) {
      walkTester.walkToGate(nextGate)
      return
    }
    const { currentMapId } = gameData
    const { scenePathMapId, scenePathTarget, scenePathStopAtDistance, scenePathCallback } = selfPlayerInfo
    const isOnLastMap = scenePathMapId === 0 || scenePathMapId === currentMapId
    if (!scenePathTarget || !isOnLastMap) return
    walkTester.walkToPoint(
      currentMapId,
      scenePathTarget,
      scenePathStopAtDistance,
      scenePathCallback,
      walkTester.doubleClickCancel,
    )
  }

  private startOrStopAutoFight() {
    const { attackTester } = this.sceneModule
    const copyId = gameData.copyInfo.currentId
    if (copyId > 0 && gameData.allTemplates.copyTemplateList.isAutoAFK(copyId)) attackTester.startAFK()
    else attackTester.stopAFK()
  }

  /** The main menu has other buttons in copies, in the city and in the field. */
  private updateMainMenu() {
    const isCopy = gameData.copyInfo.currentId > 0
    const modeOutsideCity = isCopy ? FightMode.copy : FightMode.field
    facade.dispatcher.tell(EventNames.mainmenu_exitBtn, isCopy || !this.isInCity)
    facade.dispatcher.tell(EventNames.mainmenu_fightMode, this.isInCity ? FightMode.city : modeOutsideCity)
  }

  private get isInCity() {
    return gameData.currentMapId === gameData.allTemplates.mapTemplateList.CITY_ID
  }
}

function runTeleportCallback(selfPlayerInfo: SelfPlayerInfo) {
  const { flyCallback } = selfPlayerInfo
  // Cleared before the call, since the callback may set the next one.
  selfPlayerInfo.flyCallback = null
  flyCallback?.()
}
