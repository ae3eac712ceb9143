import type { IncomingMessage, ServerResponse } from 'node:http'
import { expect, test, vi } from 'vitest'

const asked = vi.hoisted((): string[] => [])

vi.mock('node:path', async original => (await original<typeof import('node:path')>()).win32)
vi.mock('node:fs/promises', async original => ({
  ...(await original<typeof import('node:fs/promises')>()),
  stat: async (path: string) => void asked.push(path),
}))

test('a path with ".." cannot leave the served folder on Windows', async () => {
  const { fileServer } = await import('./fileServer')
  const serve = fileServer(new Map())
  const response = { writeHead: () => response, end: () => response } as unknown as ServerResponse
  for (const url of ['/res/files.json', '/../../secret', '/..%2f..%2fsecret', '/..%5c..%5csecret'])
    await serve({ url, headers: {} } as IncomingMessage, response)
  expect(asked.map(path => path.split('\\public\\')[1])).toEqual([
    'res\\files.json',
    'secret',
    'secret',
    'secret',
  ])
})
