import { STEP } from '../../src/engine/engine'
import type { Game } from './Game'

const FRAMES_A_SECOND = 10

/** A phone that cannot follow: the world's seconds pass, and the game has only ten steps in each. */
export async function playSlowly(game: Game, seconds: number) {
  for (let i = 0; i < seconds * FRAMES_A_SECOND; i++) {
    game.clock.advanceTo(game.clock.time + (1 / FRAMES_A_SECOND - STEP) * 1000)
    await game.step()
  }
}
