import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import type { SceneModule } from './SceneModule'

/** 20 seconds. */
const MAX_ENTRY_FRAMES = 1200

/** Gives up the connection when the server does not let the player into a map in time. */
export class MapEntryTimeout {
  private framesLeft = 0

  constructor(private readonly sceneModule: SceneModule) {
    const { dispatcher } = facade
    dispatcher.addEventListener(EventNames.global_socketClose, this.stop, this)
    dispatcher.addEventListener(EventNames.common_clearAllData, this.stop, this)
  }

  /** Called with the request for a map, and again with the answer. */
  start() {
    this.framesLeft = MAX_ENTRY_FRAMES
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    const { mapEntry, sceneInfo } = this.sceneModule
    if (mapEntry.isReady && !mapEntry.isRequestPending) {
      facade.ticker.removeTick(this.tick, this)
      return
    }
    // The time does not count while the map's file is still being loaded, which a bad connection may delay for long.
    if (sceneInfo.sceneMapList.isLoading(gameData.currentMapDataPath)) return
    this.framesLeft--
    if (this.framesLeft > 0) return
    this.stop()
    facade.messageManager.giveUp()
  }

  private stop() {
    facade.ticker.removeTick(this.tick, this)
    facade.panelQuote.cancelLoadingPanel()
  }
}
