import { test } from 'vitest'
import { Game, type GameOptions } from './Game'

/**
 * A player's way through the game, from the login screen on. It runs as a test without a screen, and with
 * `npm run look -- FILE` in a browser that photographs it. What fails in the client or its server on the way fails the
 * play, too: it would otherwise pass as a button that does nothing, or time out without a reason.
 */
export function play(name: string, go: (game: Game) => Promise<unknown>, options?: GameOptions) {
  test(name, async () => {
    const errors: unknown[] = []
    const { error: print } = console
    console.error = (...what) => {
      const error = what.find(each => each instanceof Error)
      if (error) errors.push(error)
      print(...what)
    }
    try {
      const game = await Game.start(options)
      game.scene.printError = error => errors.push(error)
      try {
        await go(game)
      } finally {
        await game.close()
      }
    } catch (error) {
      errors.push(error)
    } finally {
      console.error = print
    }
    if (errors.length > 0) throw errors[0]
  })
}
