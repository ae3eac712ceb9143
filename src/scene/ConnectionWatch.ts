import { facade } from '../core/roots'
import type { SceneModule } from './SceneModule'

/** The time without any message after which the connection is checked. A live server is seldom silent that long. */
const MAX_SILENCE_MS = 20000
/** 10 seconds. */
const MAX_ANSWER_FRAMES = 600

/**
 * Notices a dead connection. The server does not answer heartbeats, so after a long silence the client asks for the
 * objects around the player, which the server always answers.
 */
export class ConnectionWatch {
  /** Frames until the request counts as unanswered; 0 if there is none. */
  private framesLeft = 0

  constructor(private readonly sceneModule: SceneModule) {
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    const { messageManager } = facade
    const isPlaying = messageManager.isConnect() && this.sceneModule.mapEntry.isReady
    if (!isPlaying || messageManager.getSilence() < MAX_SILENCE_MS) {
      this.framesLeft = 0
      return
    }
    const isWaitingForAnswer = this.framesLeft > 0
    if (!isWaitingForAnswer) {
      this.framesLeft = MAX_ANSWER_FRAMES
      this.sceneModule.sceneMessageSender.sendRoundInfo()
      return
    }
    this.framesLeft--
    if (this.framesLeft === 0) messageManager.giveUp()
  }
}
