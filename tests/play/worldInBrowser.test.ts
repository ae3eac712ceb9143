import { afterEach, expect, test } from 'vitest'
import { BrowserGame } from '../support/BrowserGame'
import { tourWorld } from '../support/worldTour'

let game: BrowserGame | undefined

afterEach(() => game?.close())

test('the first day of a new role causes no errors in a browser', async () => {
  game = await BrowserGame.open({ isTimeLapse: true })
  await tourWorld(game)
  expect(game.errors).toEqual([])
})
