import { mkdir } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { fileServer } from '../../sandbox/server/fileServer'
import { launchBrowser } from '../support/launchBrowser'
import { needContent } from '../support/needContent'
import { bundlePlay } from './bundlePlay'

/**
 * Photographs a play in the machine's own browser, with its server in the page:
 *
 *     npm run look -- src/features/social/mail/mail.play.ts 844x390 960x640 --to shots
 */

/** The usual phone, lying. */
const USUAL = '844x390'
/** Pixels of a phone's screen for one of the page. */
const DENSITY = 2

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: { to: { type: 'string', default: 'shots' }, only: { type: 'string', default: '' } },
})
const [file, ...sizes] = positionals
if (!file)
  throw new Error('Which play? npm run look -- FILE [844x390 …] [--only "part of a name"] [--to FOLDER]')
needContent()
await mkdir(values.to, { recursive: true })

const [{ files, locate }, browser] = await Promise.all([bundlePlay(resolve(file)), launchBrowser()])
const server = createServer(fileServer(files))
await new Promise<void>(started => server.listen(0, '127.0.0.1', started))
const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`

for (const size of sizes.length > 0 ? sizes : [USUAL]) await look(size)
await browser.close()
server.close()

async function look(size: string) {
  const [width, height] = size.split('x').map(Number)
  const page = await browser.newPage({
    viewport: { width: width!, height: height! },
    deviceScaleFactor: DENSITY,
    bypassCSP: true,
  })
  page.on('pageerror', error => complain(error.stack ?? error.message))
  page.on('console', message => {
    if (['error', 'warning'].includes(message.type())) complain(message.text())
  })
  await page.exposeFunction('takePicture', async (name: string) => {
    const path = join(values.to, `${name}${size === USUAL ? '' : `-${size}`}.png`)
    await page.screenshot({ path })
    console.log(`  ${path}`)
  })
  await page.addInitScript('onerror = onunhandledrejection = () => { isOver = true }')
  const open = async () => {
    await page.goto(address)
    // The play keeps the page's frames for itself.
    await page.waitForFunction('window.isOver', undefined, { polling: 50 })
  }
  await open()
  const names = await page.evaluate<string[]>('window.listTests?.() ?? []')
  const wanted = names.filter(name => name.includes(values.only))
  if (wanted.length === 0) complain(`${file} has no such play`)
  for (const [i, name] of wanted.entries()) {
    console.log(name)
    // Each play has a page of its own.
    if (i > 0) await open()
    await page.evaluate(`runTest(${JSON.stringify(name)})`).catch(error => complain(error.stack))
  }
  await page.close()
}

function complain(text: string) {
  process.exitCode = 1
  console.error(locate(text))
}
