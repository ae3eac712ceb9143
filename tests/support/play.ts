import { test } from 'vitest'
import { Game, type GameOptions } from './Game'

/**
 * A player's way through the game, from the login screen on. It runs as a test without a screen, and with
 * `npm run look -- FILE` in a browser that photographs it. An error of which the client tells fails it, too: most of
 * those would otherwise pass as a button that does nothing.
 */
export function play(name: string, go: (game: Game) => Promise<unknown>, options?: GameOptions) {
  test(name, async () => {
    const game = await Game.start(options)
    const errors: unknown[] = []
    game.scene.printError = error => errors.push(error)
    try {
      await go(game)
    } finally {
      await game.close()
    }
    if (errors.length > 0) throw errors[0]
  })
}
