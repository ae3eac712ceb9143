import { facade, gameData } from '../core/roots'
import type { SceneModule } from './SceneModule'

/** Takes the own player to other maps without a gate. */
export class FlyTester {
  constructor(private readonly sceneModule: SceneModule) {}

  canFly(_mapId: number) {
    return true
  }

  /** Whether the request went out. What he wanted to do elsewhere counts no longer, even if he stays here. */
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
