import { Scene } from '../engine/Scene'
import type { GameConfig } from './GameConfig'
import { type HostPage, noPage } from './HostPage'
import { NativeBridge } from './NativeBridge'

/** The stage on which the game is played, with what the application hands to it. */
export class GameScene extends Scene {
  readonly jsc: NativeBridge
  /** How far the game is with what the login screen needs, 0 to 100. */
  showProgress?: (percent: number) => void
  /** Takes away what the player saw while the game was loading. */
  clearUpdateView?: () => void

  constructor(
    readonly gameConfig: GameConfig,
    private readonly page: HostPage = noPage,
  ) {
    super()
    this.jsc = new NativeBridge(gameConfig, page)
  }

  printError(error: unknown) {
    console.error(error)
  }

  /** For what the game cannot even show an alert without. Resolves when the player wants another try. */
  async sayMissing(text: string) {
    await this.page.ask({ text, buttons: ['再试一次'] })
  }

  /** The whole game from the boot page on. */
  restart() {
    this.page.reload()
  }
}
