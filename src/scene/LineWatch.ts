import { facade } from '../core/roots'
import type { SceneModule } from './SceneModule'

/** The world around a player is never still for so long, in milliseconds. */
const SILENCE = 20000
/** How long an answer may take, in frames. */
const PATIENCE = 600

/**
 * Notices a line that has died without a word. Nobody answers heartbeats, so who hears nothing for long asks what is
 * around him, which every server answers.
 */
export class LineWatch {
  /** Until the question counts as unanswered; 0 when none is asked. */
  private framesLeft = 0

  constructor(private readonly sceneModule: SceneModule) {
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    const { messageManager } = facade
    const isPlaying = messageManager.isConnect() && this.sceneModule.mapEntry.isReady
    if (!isPlaying || messageManager.getSilence() < SILENCE) {
      this.framesLeft = 0
    } else if (this.framesLeft === 0) {
      this.framesLeft = PATIENCE
      this.sceneModule.sceneMessageSender.sendRoundInfo()
    } else if (--this.framesLeft === 0) messageManager.giveUp()
  }
}
