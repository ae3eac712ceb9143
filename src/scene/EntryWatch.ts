import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import type { SceneModule } from './SceneModule'

/** 20 seconds. */
const LIMIT = 1200

/** Keeps the player from waiting for ever before a map that does not come. */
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
    if (this.isReady()) {
      facade.ticker.removeTick(this.tick, this)
      return
    }
    if (--this.framesLeft > 0) return
    this.stop()
    facade.messageManager.giveUp()
  }

  /** The server has answered, the own player stands there, and the ground is known. */
  private isReady() {
    const { sceneInfo, sceneMessageSender } = this.sceneModule
    if (sceneMessageSender.mapEnterPending || !sceneInfo.scenePlayerList.selfPlayer) return false
    return sceneInfo.sceneMapList.getMap(gameData.currentMapId) !== undefined
  }

  private stop() {
    facade.ticker.removeTick(this.tick, this)
    facade.panelQuote.cancelLoadingPanel()
  }
}
