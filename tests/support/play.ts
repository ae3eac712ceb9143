import { test } from 'vitest'
import { Game, type GameOptions } from './Game'

/**
 * A player's way through the game, from the login screen on. It runs as a test without a screen, and with
 * `npm run look -- FILE` in a browser that photographs it.
 */
export function play(name: string, go: (game: Game) => Promise<unknown>, options?: GameOptions) {
  test(name, async () => {
    const game = await Game.start(options)
    try {
      await go(game)
    } finally {
      await game.close()
    }
  })
}
