import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { FightMode } from '../data/FightMode'
import type { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import type { SceneModule } from './SceneModule'

const WELCOME_PENDING = 2

/** Called when the player sees a new map: continues what was planned for it, and sets up fighting. */
export class MapTester {
  constructor(private readonly sceneModule: SceneModule) {}

  /** The order of the steps matters. */
  enterMapComplate() {
    console.log('地图数据加载完成', gameData.currentMapId)
    const { selfPlayerInfo, statInfo } = gameData
    if (!selfPlayerInfo) return
    if (selfPlayerInfo.exp === 0 && statInfo.welcomeState === WELCOME_PENDING) {
      facade.dispatcher.tell(EventNames.welcome_awardPanel)
    }
    const { scenePath } = selfPlayerInfo
    this.runCopyExitTrigger(selfPlayerInfo)
    // If the trigger has just started a flight, the walk continues on the map where that ends.
    if (selfPlayerInfo.scenePath === scenePath) this.continueScenePath(selfPlayerInfo)
    const { flyCallback } = selfPlayerInfo
    selfPlayerInfo.flyCallback = null
    flyCallback?.()
    this.setUpFighting()
    facade.dispatcher.tell(EventNames.common_showFollowPanel)
  }

  /** After a copy (a dungeon): runs the trigger that was to follow it. */
  private runCopyExitTrigger(selfPlayerInfo: SelfPlayerInfo) {
    const { copyInfo } = gameData
    if (copyInfo.lastId <= 0 || copyInfo.currentId > 0) return
    const { outCopyTrigger } = selfPlayerInfo
    copyInfo.noReturnCopyId = outCopyTrigger ? copyInfo.lastId : 0
    copyInfo.lastId = copyInfo.currentId
    selfPlayerInfo.outCopyTrigger = null
    if (outCopyTrigger) facade.triggerManager.handlerList([outCopyTrigger])
  }

  /** Continues a walk over several maps: to the next gate, or on the last map to its goal. */
  private continueScenePath(selfPlayerInfo: SelfPlayerInfo) {
    const { scenePath, scenePathTarget, scenePathMapId } = selfPlayerInfo
    if (!scenePath || scenePath.length === 0) return
    scenePath.shift()
    const { walkTester } = this.sceneModule
    const { currentMapId } = gameData
    const [nextGate] = scenePath
    if (nextGate !== undefined) walkTester.walkToGate(nextGate)
    else if (scenePathTarget && [0, currentMapId].includes(scenePathMapId)) {
      const { scenePathCallback, scenePathStopAtDistance } = selfPlayerInfo
      const { doubleClickCancel } = walkTester
      walkTester.walkToPoint(
        currentMapId,
        scenePathTarget,
        scenePathStopAtDistance,
        scenePathCallback,
        doubleClickCancel,
      )
    }
  }

  private setUpFighting() {
    const { copyInfo, currentMapId } = gameData
    const { copyTemplateList, mapTemplateList } = gameData.allTemplates
    const { attackTester, scenePlayerController } = this.sceneModule
    const isCopy = copyInfo.currentId > 0
    const isCity = currentMapId === mapTemplateList.CITY_ID
    if (isCopy && copyTemplateList.isAutoAFK(copyInfo.currentId)) attackTester.startAFK()
    else attackTester.stopAFK()
    facade.dispatcher.tell(EventNames.mainmenu_exitBtn, isCopy || !isCity)
    if (isCity) {
      facade.dispatcher.tell(EventNames.mainmenu_fightMode, FightMode.city)
      scenePlayerController.createChenZhu()
    } else facade.dispatcher.tell(EventNames.mainmenu_fightMode, isCopy ? FightMode.copy : FightMode.field)
  }
}
