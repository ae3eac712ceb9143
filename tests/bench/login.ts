import { gzipSync } from 'node:zlib'
import { buildClient } from '../../sandbox/client'
import { Clock } from '../../sandbox/server/Clock'
import { fileServer } from '../../sandbox/server/fileServer'
import { startSandbox } from '../../sandbox/server/Sandbox'
import type { Node } from '../../src/engine/Node'
import { launchBrowser } from '../support/launchBrowser'

declare const gameScene: Node

const ROUNDS = 5
/** In milliseconds, and in kilobytes. */
const TIME_LIMIT = 2000
const SIZE_LIMIT = 600

/** Whether the login screen stands on the page, with nothing above it. */
function isThere() {
  const nodes: Node[] = 'gameScene' in globalThis ? [gameScene] : []
  // It grows while it is walked.
  for (const node of nodes) {
    if (node.name === 'enterBtn') return document.getElementById('cover')!.hidden
    nodes.push(...node.children)
  }
  return false
}

const client = await buildClient()
const sandbox = await startSandbox({ clock: new Clock(), files: fileServer(client) })
const browser = await launchBrowser()

/** From opening the page, with an empty cache. */
async function measure() {
  const context = await browser.newContext({ viewport: { width: 1280, height: 591 } })
  const page = await context.newPage()
  const start = performance.now()
  await page.goto(sandbox.url, { waitUntil: 'commit' })
  await page.waitForFunction(isThere, undefined, { polling: 'raf' })
  const time = performance.now() - start
  await context.close()
  return time
}

const times: number[] = []
for (let round = 0; round < ROUNDS; round++) times.push(await measure())
const page = client.get('/index.html') ?? ''
const first = [...client].filter(([path]) => page.includes(path.slice(1)) && path.endsWith('.js'))
const size = first.reduce((sum, [, code]) => sum + gzipSync(code).length, 0) / 1024

const best = Math.min(...times)
console.log(`The login screen stands after ${Math.round(best)} ms (at most ${TIME_LIMIT})`)
console.log(`The script before it is ${Math.round(size)} KB compressed (at most ${SIZE_LIMIT})`)
await browser.close()
await sandbox.close()
process.exit()
