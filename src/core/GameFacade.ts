import type { GameScene } from '../host/GameScene'
import { EventDispatcher } from './EventDispatcher'
import { FrameTicker } from './FrameTicker'
import { gameData } from './roots'

/** The one object through which everything reaches the managers, the transport and the message senders. */
export class GameFacade {
  gameScene!: GameScene
  dispatcher!: EventDispatcher
  ticker!: FrameTicker

  /** The order is binding: later members use earlier ones while they are made. */
  init(gameScene: GameScene) {
    this.gameScene = gameScene
    this.dispatcher = new EventDispatcher()
    this.ticker = new FrameTicker(gameScene)
  }

  /** Whether this is the desktop build, which guards its callbacks and stops at its first error. */
  useTry() {
    return gameData.gameConfig.isWin
  }

  doPrintError(error: unknown) {
    this.gameScene.printError(error)
  }
}
