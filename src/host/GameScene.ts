import { Scene } from '../engine/Scene'
import type { GameConfig } from './GameConfig'
import { type HostPage, noPage } from './HostPage'
import { NativeBridge } from './NativeBridge'

/** The root of everything that is drawn, with the configuration and the bridge to the device (`jsc`). */
export class GameScene extends Scene {
  readonly jsc: NativeBridge
  /** Shows how much of the login screen is loaded, from 0 to 100. */
  showProgress?: (percent: number) => void
  /** Removes the loading screen that the player sees first. */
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

  /** Asks in HTML, because the files of an alert may be missing. Resolves when the player wants to try again. */
  async askToRetry(text: string) {
    await this.page.ask({ text, buttons: ['再试一次'] })
  }

  /** Reloads the page. */
  restart() {
    this.page.reload()
  }
}
