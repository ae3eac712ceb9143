import { test } from 'vitest'
import { setReporter } from '../../src/engine/report'
import { Game, type GameOptions } from './Game'

/**
 * Defines a test that plays the game as a player does, from the login screen on. It runs without a screen, or with `npm
 * run look -- FILE` in a browser that takes pictures. Errors that the client or its server only logs fail the play,
 * too: otherwise a button that does nothing would go unnoticed, or the play would time out without a reason.
 */
export function play(name: string, run: (game: Game) => Promise<unknown>, options?: GameOptions) {
  test(name, async () => {
    const errors: unknown[] = []
    const stopCollecting = collectLoggedErrors(errors)
    try {
      await runGame(run, errors, options)
    } catch (error) {
      errors.push(error)
    }
    stopCollecting()
    if (errors.length > 0) throw errors[0]
  })
}

/** From now on also adds the errors that are logged to the list. Returns a function that ends this. */
function collectLoggedErrors(errors: unknown[]) {
  const { error: printError } = console
  console.error = (...what) => {
    const error = what.find(each => each instanceof Error)
    if (error) errors.push(error)
    printError(...what)
  }
  return () => {
    console.error = printError
  }
}

/** Adds what the client reports to the errors, such as a picture that does not exist. */
export async function runGame(
  run: (game: Game) => Promise<unknown>,
  errors: unknown[],
  options?: GameOptions,
) {
  const game = await Game.start(options)
  game.scene.printError = error => errors.push(error)
  setReporter(message => errors.push(new Error(message)))
  try {
    await run(game)
  } finally {
    await game.close()
  }
}
