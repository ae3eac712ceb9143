import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import type { SceneModule } from './SceneModule'

/** 20 seconds. */
const LIMIT = 1200

/** Keeps the player from waiting for ever for a server that does not let him into a map. */
export class EntryWatch {
  private framesLeft = 0

  constructor(private readonly sceneModule: SceneModule) {
    const { dispatcher } = facade
    dispatcher.addEventListener(EventNames.global_socketClose, this.stop, this)
    dispatcher.addEventListener(EventNames.common_clearAllData, this.stop, this)
  }

  /** With the request, and again with the answer. */
  start() {
    this.framesLeft = LIMIT
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    const { mapEntry, sceneInfo } = this.sceneModule
    if (mapEntry.isReady && !mapEntry.isAsked) {
      facade.ticker.removeTick(this.tick, this)
      return
    }
    // A file comes when the line is back, however long that takes.
    if (sceneInfo.sceneMapList.isOnItsWay(gameData.currentMapDataPath) || --this.framesLeft > 0) return
    this.stop()
    facade.messageManager.giveUp()
  }

  private stop() {
    facade.ticker.removeTick(this.tick, this)
    facade.panelQuote.cancelLoadingPanel()
  }
}
