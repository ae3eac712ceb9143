import { gameData } from '../../src/core/roots'
import { MainMenu } from '../../src/features/hud/menu/MainMenu'
import type { IconName } from '../../src/features/hud/menu/MenuIcons'
import type { Game } from './Game'
import { Traveller } from './Traveller'

/** Presses the icons of the main menu. They are not nodes, so `Game.press` does not find them. */
export class MenuDriver {
  constructor(private readonly game: Game) {}

  get scene() {
    return new Traveller(this.game).scene
  }

  get menu() {
    const { mainMenu } = this.scene.scenePanelController
    if (mainMenu instanceof MainMenu) return mainMenu
    throw new Error('The main menu is not there yet')
  }

  /** Lists the icons that can be pressed now, without those of events and offers. */
  listIcons() {
    const { icons } = this.menu
    return icons.names().filter(name => this.canPress(name))
  }

  /** Whether the icon can be pressed now. */
  canPress(name: IconName) {
    const icon = this.menu.icons.get(name)
    return icon?.isMouseOver(icon) ?? false
  }

  /** Takes the player to another map, and waits until it is shown. */
  async flyTo(mapId: number) {
    this.scene.flyTester.doFly(mapId)
    await this.game.until('the map', () => gameData.currentMapId === mapId)
    await this.game.arrive()
    await this.game.step(30)
  }

  async press(name: IconName) {
    await this.game.until(`the icon "${name}"`, () => this.canPress(name))
    const { x, y } = this.menu.icons.get(name)!
    await this.game.touch(x, y)
  }
}
