import { afterEach, expect, test, vi } from 'vitest'
import { getFile, getText, secured } from './http'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each([
  ['is not there', () => Promise.reject(new TypeError('fetch failed')), 'cannot be reached'],
  ['refuses', async () => new Response('', { status: 403 }), 'answered 403'],
])('a service that %s is named, but never what it was told', async (_what, fetch, trouble) => {
  vi.stubGlobal('fetch', fetch)
  const message = await getText('http://here/login.php?token=secret').catch(String)
  expect(message).toBe(`Error: http://here/login.php ${trouble}`)
})

test('a file of which nothing more comes is given up, so that it can be asked for again', async () => {
  const patience = new AbortController()
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(patience.signal)
  const fetch = async (_url: string, { signal }: RequestInit) =>
    new Response(
      new ReadableStream({ start: line => signal!.addEventListener('abort', () => line.error('over')) }),
    )
  vi.stubGlobal('fetch', fetch)
  const file = getFile('http://here/packs/heroes.pk')
  setTimeout(() => patience.abort())
  await expect(file).rejects.toBe('over')
})

test('a page that came securely calls the same addresses securely', () => {
  const addresses = ['http://here/list?next=http://there', 'https://here']
  expect(addresses.map(secured)).toEqual(addresses)
  vi.stubGlobal('location', { protocol: 'https:' })
  expect(addresses.map(secured)).toEqual(['https://here/list?next=http://there', 'https://here'])
})
