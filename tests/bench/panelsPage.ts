import type { Canvas } from '../look/Canvas'
import { Game } from '../support/Game'
import { closeAll, listOpenings } from '../support/openings'

/** Frames in which cells, pictures and answers come. */
const SETTLING = 60

let game: Game

/** Until what was opened stands there with all that it shows; gives the longest frame in milliseconds. */
async function watchPanel() {
  let longest = 0
  for (let frame = 0; frame < SETTLING; frame++) {
    await game.step()
    const begin = performance.now()
    draw()
    longest = Math.max(longest, performance.now() - begin)
  }
  return longest
}

/** What `panels.ts` calls. */
Object.assign(window, {
  /** Gives the names of all that can be opened. */
  async enterWorld() {
    game = await Game.start()
    await game.enter('云中鹤')
    // What the world itself costs at first is no panel's.
    await watchPanel()
    return listOpenings().map(({ name }) => name)
  },

  /** From the press to the first picture. */
  openPanel(index: number) {
    listOpenings()[index]!.open()
    draw()
  },

  watchPanel,

  async closePanel(index: number) {
    closeAll(listOpenings()[index]!)
    await game.step(SETTLING)
    draw()
  },
})

const draw = () => (Game.screen as Canvas).draw()
