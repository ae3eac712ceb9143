import { facade, gameData } from '../core/roots'
import type { SceneModule } from './SceneModule'

/** Teleports the local player to other maps. */
export class FlyTester {
  constructor(private readonly sceneModule: SceneModule) {}

  canFly(_mapId: number) {
    return true
  }

  /** Cancels any planned walk over several maps. Returns whether the request was sent. */
  doFly(mapId: number) {
    const { mapEntry, sceneInfo } = this.sceneModule
    const self = sceneInfo.scenePlayerList.selfPlayer
    const map = gameData.allTemplates.mapTemplateList.getMap(mapId)
    if (!self || !mapEntry.isReady || !map || !this.canFly(mapId)) return false
    gameData.selfPlayerInfo?.setScenePath(null)
    if (self.getLevel() < map.minLevel) {
      facade.tipsManager.quickTip.show('等级不足')
      return false
    }
    this.sceneModule.sceneMessageSender.sendFlyToMap(mapId)
    return true
  }
}
