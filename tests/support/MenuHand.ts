import { gameData } from '../../src/core/roots'
import { MainMenu } from '../../src/features/hud/menu/MainMenu'
import type { IconName } from '../../src/features/hud/menu/MenuIcons'
import type { Game } from './Game'
import { Traveller } from './Traveller'

/** Presses the icons over the map: they are no nodes, and known by their names. */
export class MenuHand {
  constructor(private readonly game: Game) {}

  get scene() {
    return new Traveller(this.game).scene
  }

  get menu() {
    const { mainMenu } = this.scene.scenePanelController
    if (mainMenu instanceof MainMenu) return mainMenu
    throw new Error('There is no menu')
  }

  /** Those that the player can press, but for the icons of events and offers. */
  names() {
    const { icons } = this.menu
    return icons.names().filter(name => this.isThere(name))
  }

  isThere(name: IconName) {
    const icon = this.menu.icons.get(name)
    return icon?.isMouseOver(icon) ?? false
  }

  /** Until the player sees that map. */
  async flyTo(mapId: number) {
    this.scene.flyTester.doFly(mapId)
    await this.game.until('the map', () => gameData.currentMapId === mapId)
    await this.game.arrive()
    await this.game.step(30)
  }

  async press(name: IconName) {
    await this.game.until(`the icon "${name}"`, () => this.isThere(name))
    const { x, y } = this.menu.icons.get(name)!
    await this.game.touch(x, y)
  }
}
