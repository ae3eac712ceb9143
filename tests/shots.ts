import { mkdir } from 'node:fs/promises'
import { photographGallery } from './gallery/photograph'
import { BrowserGame } from './support/BrowserGame'

/** Every screen in the order in which a player meets it: the name of its picture, and the way there. */
const tour: [name: string, go: (game: BrowserGame) => Promise<unknown>][] = [
  ['loading', game => game.page.waitForTimeout(1000)],
]

/** Shapes of screens on which people play. */
const shapes = {
  phone: { width: 1280, height: 591, isPhone: true },
  desktop: { width: 1440, height: 900 },
}

await mkdir('shots', { recursive: true })
let errors = 0
for (const [shape, options] of Object.entries(shapes)) {
  const game = await BrowserGame.open(options)
  for (const [name, go] of tour) {
    await go(game)
    await game.screenshot(`shots/${name}-${shape}.png`)
    console.log(`shots/${name}-${shape}.png`)
  }
  for (const error of game.errors) console.error(error)
  errors += game.errors.length
  await game.close()
}
const complaints = await photographGallery()
for (const complaint of complaints) console.error(complaint)
process.exit(errors + complaints.length > 0 ? 1 : 0)
