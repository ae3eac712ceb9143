import { afterEach, expect, test, vi } from 'vitest'
import { fetchFile, fetchText, toSecureUrl } from './http'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each([
  ['cannot be reached', () => Promise.reject(new TypeError('fetch failed')), 'cannot be reached'],
  ['refuses the request', async () => new Response('', { status: 403 }), 'answered 403'],
])('the error for a service that %s names its address without the query', async (_what, fetch, trouble) => {
  vi.stubGlobal('fetch', fetch)
  const message = await fetchText('http://here/login.php?token=secret').catch(String)
  expect(message).toBe(`Error: http://here/login.php ${trouble}`)
})

test('a download that stalls is given up, so that it can be repeated', async () => {
  const patience = new AbortController()
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(patience.signal)
  const fetch = async (_url: string, { signal }: RequestInit) =>
    new Response(
      new ReadableStream({ start: line => signal!.addEventListener('abort', () => line.error('over')) }),
    )
  vi.stubGlobal('fetch', fetch)
  const file = fetchFile('http://here/packs/heroes.pk')
  setTimeout(() => patience.abort())
  await expect(file).rejects.toBe('over')
})

test('a page that came over HTTPS makes all its requests over HTTPS', () => {
  const addresses = ['http://here/list?next=http://there', 'https://here', 'ws://[::1]:8640', 'ws://here:80']
  expect(addresses.map(toSecureUrl)).toEqual(addresses)
  vi.stubGlobal('location', { protocol: 'https:' })
  expect(addresses.map(toSecureUrl)).toEqual([
    'https://here/list?next=http://there',
    'https://here',
    'wss://[::1]:8640',
    'wss://here',
  ])
})
