import { readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { createServer } from 'vite'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { needContent } from '../tests/support/needContent'
import { buildClient } from './client'
import { fileServer } from './server/fileServer'
import { type Sandbox, startSandbox } from './server/Sandbox'

vi.mock('node:fs/promises', { spy: true })

const ROOT = join(import.meta.dirname, '..')
const LATER = 'res/later.txt'

let client: Awaited<ReturnType<typeof buildClient>>
let sandbox: Sandbox
/** With which the built page asks for its content. */
let number: string

beforeEach(async () => {
  needContent()
  client = await buildClient()
  number = /boot\.js\?(\w+)/.exec(client.get('/index.html')!)![1]!
  sandbox = await startSandbox({ files: fileServer(client) })
})

afterEach(async () => {
  await sandbox.close()
  await rm(join(ROOT, 'public', LATER), { force: true })
})

test('browsers keep what this build asks for: nothing for an older page, and nothing that came later', async () => {
  await writeFile(join(ROOT, 'public', LATER), 'new')
  const isKept = async (path: string) => {
    const { headers } = await fetch(`${sandbox.url}/${path}`)
    return headers.get('cache-control')!.includes('immutable')
  }
  const asked = [`res/files.json?${number}`, 'res/files.json?00000000', `${LATER}?${number}`]
  expect(await Promise.all(asked.map(isKept))).toEqual([true, false, false])
})

test('a file that cannot be read is no file that browsers keep', async () => {
  vi.mocked(readFile).mockRejectedValueOnce(new Error('too many open files'))
  const { status, headers } = await fetch(`${sandbox.url}/res/files.json?${number}`)
  expect([status, headers.get('cache-control')]).toEqual([500, null])
})

test('who has played the game and then works on it sees his changes: his browser has kept none of it', async () => {
  const vite = await createServer({
    root: ROOT,
    server: { middlewareMode: true, ws: false },
    optimizeDeps: { noDiscovery: true },
  })
  const page = await vite.transformIndexHtml('/', '<script src="/boot.js"></script>')
  const files = await vite.transformRequest('/src/engine/WebFiles.ts')
  await vite.close()
  expect([page, files!.code].filter(text => text.includes(number))).toEqual([])
})
