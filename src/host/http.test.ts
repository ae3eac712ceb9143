import { afterEach, expect, test, vi } from 'vitest'
import { getText } from './http'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['is not there', () => Promise.reject(new TypeError('fetch failed')), 'cannot be reached'],
  ['refuses', async () => new Response('', { status: 403 }), 'answered 403'],
])('a service that %s is named, but never what it was told', async (_what, fetch, trouble) => {
  vi.stubGlobal('fetch', fetch)
  const message = await getText('http://here/login.php?token=secret').catch(String)
  expect(message).toBe(`Error: http://here/login.php ${trouble}`)
})
