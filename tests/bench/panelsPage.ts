import type { Canvas } from '../look/Canvas'
import { Game } from '../support/Game'
import { closeAll, listPanels } from '../support/panelEntries'

const SETTLING_FRAMES = 60

let game: Game

/** The functions that `panels.ts` calls. */
Object.assign(window, {
  /** Lets the player enter the world, and returns the names of all panels that he can open. */
  async enterWorld() {
    game = await Game.start()
    await game.enter('云中鹤')
    // The first frames of the world must not count for a panel.
    await game.step(SETTLING_FRAMES)
    draw()
    return listPanels().map(({ name }) => name)
  },

  /** Opens a panel and draws it once. */
  openPanel(index: number) {
    listPanels()[index]!.open()
    draw()
  },

  /** Runs a frame of the client and the server. It is not measured, because the server's work does not count. */
  step: () => game.step(),

  draw,

  async closePanel(index: number) {
    closeAll(listPanels()[index]!)
    await game.step(SETTLING_FRAMES)
    draw()
  },
})

function draw() {
  ;(Game.screen as Canvas).draw()
}
