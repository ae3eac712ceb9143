import { STEP } from '../../src/engine/engine'
import type { Game } from './Game'

const FRAMES_PER_SECOND = 10

/** Plays as on a slow phone: the clock runs at its usual speed, but only ten frames fit into each second. */
export async function playSlowly(game: Game, seconds: number) {
  for (let i = 0; i < seconds * FRAMES_PER_SECOND; i++) {
    game.clock.advance((1 / FRAMES_PER_SECOND - STEP) * 1000)
    await game.step()
  }
}
