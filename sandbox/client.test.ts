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
const ADDED_FILE = 'res/added.txt'

let client: Awaited<ReturnType<typeof buildClient>>
let sandbox: Sandbox
/** The number in `boot.js?NUMBER`, with which the built page asks for its content. */
let contentNumber: string

beforeEach(async () => {
  needContent()
  client = await buildClient()
  contentNumber = /boot\.js\?(\w+)/.exec(client.get('/index.html')!)![1]!
  sandbox = await startSandbox({ files: fileServer(client) })
})

afterEach(async () => {
  await sandbox.close()
  await rm(join(ROOT, 'public', ADDED_FILE), { force: true })
})

test('browsers cache only files of this build that are asked for with its content number', async () => {
  await writeFile(join(ROOT, 'public', ADDED_FILE), 'new')
  const isCached = async (path: string) => {
    const { headers } = await fetch(`${sandbox.url}/${path}`)
    return headers.get('cache-control')!.includes('immutable')
  }
  const asked = [
    `res/files.json?${contentNumber}`,
    'res/files.json?00000000',
    `${ADDED_FILE}?${contentNumber}`,
  ]
  expect(await Promise.all(asked.map(isCached))).toEqual([true, false, false])
})

test('a file that cannot be read is answered with an error that browsers do not cache', async () => {
  vi.mocked(readFile).mockRejectedValueOnce(new Error('too many open files'))
  const { status, headers } = await fetch(`${sandbox.url}/res/files.json?${contentNumber}`)
  expect([status, headers.get('cache-control')]).toEqual([500, null])
})

test('the development server uses no content number, so browsers cache no old sources', async () => {
  const vite = await createServer({
    root: ROOT,
    server: { middlewareMode: true, ws: false },
    optimizeDeps: { noDiscovery: true },
  })
  const page = await vite.transformIndexHtml('/', '<script src="/boot.js"></script>')
  const files = await vite.transformRequest('/src/engine/WebFiles.ts')
  await vite.close()
  expect([page, files!.code].filter(text => text.includes(contentNumber))).toEqual([])
})
