import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { FightMode } from '../data/FightMode'
import type { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import type { SceneModule } from './SceneModule'

const WELCOME_WAITS = 2

/** Goes on with what was to happen on a map, once the player sees it. */
export class MapTester {
  constructor(private readonly sceneModule: SceneModule) {}

  /** The order is binding. */
  enterMapComplate() {
    console.log('地图数据加载完成', gameData.currentMapId)
    const { selfPlayerInfo, statInfo } = gameData
    if (!selfPlayerInfo) return
    if (selfPlayerInfo.exp === 0 && statInfo.welcomeState === WELCOME_WAITS) {
      facade.dispatcher.tell(EventNames.welcome_awardPanel)
    }
    const { scenePath } = selfPlayerInfo
    this.leaveCopy(selfPlayerInfo)
    // A flight that has only just begun goes on where it ends.
    if (selfPlayerInfo.scenePath === scenePath) this.walkOn(selfPlayerInfo)
    const { flyCallback } = selfPlayerInfo
    selfPlayerInfo.flyCallback = null
    flyCallback?.()
    this.prepareFight()
    facade.dispatcher.tell(EventNames.common_showFollowPanel)
  }

  /** What was to happen after the copy. */
  private leaveCopy(selfPlayerInfo: SelfPlayerInfo) {
    const { copyInfo } = gameData
    if (copyInfo.lastId <= 0 || copyInfo.currentId > 0) return
    const { outCopyTrigger } = selfPlayerInfo
    copyInfo.leadingOnId = outCopyTrigger ? copyInfo.lastId : 0
    copyInfo.lastId = copyInfo.currentId
    selfPlayerInfo.outCopyTrigger = null
    if (outCopyTrigger) facade.triggerManager.handlerList([outCopyTrigger])
  }

  /** A walk that leads over several maps goes to the next gate, and at last to its end. Elsewhere it is forgotten. */
  private walkOn(selfPlayerInfo: SelfPlayerInfo) {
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

  private prepareFight() {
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
