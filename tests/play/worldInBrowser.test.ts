import { afterEach, expect, test } from 'vitest'
import { BrowserGame } from '../support/BrowserGame'
import { tourWorld } from '../support/worldTour'

let game: BrowserGame | undefined

afterEach(() => game?.close())

test('a day in the world is played in the browser without a complaint', async () => {
  game = await BrowserGame.open({ isHurried: true })
  await tourWorld(game)
  expect(game.errors).toEqual([])
})
