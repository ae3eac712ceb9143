import type { Canvas } from '../look/Canvas'
import { Game } from '../support/Game'
import { closeAll, listOpenings } from '../support/openings'

const SETTLING = 60

let game: Game

/** What `panels.ts` calls. */
Object.assign(window, {
  /** Gives the names of all that can be opened. */
  async enterWorld() {
    game = await Game.start()
    await game.enter('云中鹤')
    // What the world itself costs at first is no panel's.
    await game.step(SETTLING)
    draw()
    return listOpenings().map(({ name }) => name)
  },

  /** From the press to the first picture. */
  openPanel(index: number) {
    listOpenings()[index]!.open()
    draw()
  },

  /** With the server, whose work is none of the panel's. */
  step: () => game.step(),

  draw,

  async closePanel(index: number) {
    closeAll(listOpenings()[index]!)
    await game.step(SETTLING)
    draw()
  },
})

function draw() {
  ;(Game.screen as Canvas).draw()
}
