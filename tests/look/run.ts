import { readdirSync, statSync } from 'node:fs'
import { mkdir } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { openPlay, type Play } from './openPlay'

/**
 * Runs a play in a browser, with its server in the page, and takes pictures:
 *
 *     npm run look -- src/features/social/mail/mail.play.ts 844x390 960x640 --to shots
 */

/** The most common phone, held sideways. */
const DEFAULT_SIZE = '844x390'
/** Phones have several pixels of the screen for each pixel of a page. */
const PIXEL_DENSITY = 2

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: { to: { type: 'string', default: 'shots' }, only: { type: 'string', default: '' } },
})
const isSize = (argument: string) => /^\d+x\d+$/.test(argument)
const sizes = positionals.filter(isSize)
const files = positionals.filter(argument => !isSize(argument)).flatMap(findPlays)
if (files.length === 0) {
  console.error('npm run look -- FILE [844x390 800x360 …] [--only "part of a name"] [--to FOLDER]')
  process.exit(1)
}
await mkdir(values.to, { recursive: true })
for (const file of files) {
  const play = await openPlay(file, complain)
  for (const size of sizes.length > 0 ? sizes : [DEFAULT_SIZE]) await look(play, size)
  await play.close()
}

/** The file itself, or all plays in the folder. */
function findPlays(path: string) {
  if (!statSync(path).isDirectory()) return [resolve(path)]
  const found = readdirSync(path, { recursive: true, encoding: 'utf8' })
  return found.filter(name => name.endsWith('.play.ts')).map(name => resolve(path, name))
}

async function look(play: Play, size: string) {
  const [width = 0, height = 0] = size.split('x').map(Number)
  const takePicture = async (name: string) => {
    const path = join(values.to, `${name}${size === DEFAULT_SIZE ? '' : `-${size}`}.png`)
    await page.screenshot({ path })
    console.log(`  ${path}`)
  }
  const { page, load, call } = await play.openPage({ width, height, density: PIXEL_DENSITY, takePicture })
  await load()
  const names = (await call<string[]>('listTests')) ?? []
  const selected = names.filter(name => name.includes(values.only))
  for (const [i, name] of selected.entries()) {
    console.log(name)
    // Each play starts in a fresh page.
    if (i > 0) await load()
    await call('runTest', name)
  }
  await page.close()
}

function complain(text: string) {
  process.exitCode = 1
  console.error(text)
}
