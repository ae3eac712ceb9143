import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { createServer, type Server } from 'node:net'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import type { Browser } from 'playwright-core'
import { afterEach, beforeEach, test } from 'vitest'
import { launchBrowser } from '../support/launchBrowser'
import { needContent } from '../support/needContent'

/** Long, because the sources are loaded one by one. */
const TIMEOUT_MS = 100_000
/**
 * The port of another game. It is lower than the ports that systems choose for outgoing connections. One of those could
 * otherwise take the next port, which the development server uses, and free it before the restart.
 */
const TAKEN_PORT = 20_000 + (process.pid % 10_000)

let server: ChildProcess
let otherGame: Server
let browser: Browser

beforeEach(async () => {
  needContent()
  browser = await launchBrowser()
  otherGame = createServer().listen(TAKEN_PORT, '127.0.0.1')
  await once(otherGame, 'listening')
})

afterEach(async () => {
  await browser.close()
  await endServer()
  otherGame.close()
})

test('the page can be opened at once, and reloads itself after a restart of the development server', async () => {
  const page = await browser.newPage()
  page.setDefaultTimeout(TIMEOUT_MS)
  await page.goto(await startServer())
  await page.waitForFunction(() => 'gameScene' in globalThis)
  await page.evaluate(() => Object.assign(globalThis, { isOldPage: true }))
  await endServer()
  await startServer()
  await page.waitForFunction(() => 'gameScene' in globalThis && !('isOldPage' in globalThis))
})

/** Resolves with the game's address as soon as the server has printed it. */
async function startServer() {
  server = spawn(process.execPath, ['--import', 'tsx', 'sandbox/start.ts', '--dev'], {
    cwd: join(import.meta.dirname, '../..'),
    env: { ...process.env, PORT: String(TAKEN_PORT) },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  for await (const line of createInterface(server.stdout!)) {
    const url = /http:\S+/.exec(line)?.[0]
    if (url) return url
  }
  throw new Error('The server did not start')
}

async function endServer() {
  if (server.exitCode !== null || server.signalCode !== null) return
  server.kill()
  await once(server, 'exit')
}
