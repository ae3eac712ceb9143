import { Scene } from '../engine/Scene'
import type { GameConfig } from './GameConfig'

/** The stage on which the game is played, with what the application hands to it. */
export class GameScene extends Scene {
  constructor(readonly gameConfig: GameConfig) {
    super()
  }

  printError(error: unknown) {
    console.error(error)
  }

  /** The whole game from the boot page on. */
  restart() {
    globalThis.location?.reload()
  }
}
