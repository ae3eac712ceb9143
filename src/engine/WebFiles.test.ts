import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ConnectionError } from './Files'
import { WebFiles } from './WebFiles'

let files: WebFiles

beforeEach(async () => {
  vi.stubGlobal('fetch', async () => new Response('["a.png"]'))
  files = await WebFiles.open()
  vi.useFakeTimers()
})

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** A response that delivers half a file and then continues with `ending`. */
const halfFile = (ending: (stream: ReadableStreamDefaultController) => void) =>
  new Response(
    new ReadableStream({
      start(stream) {
        stream.enqueue(new Uint8Array(3))
        ending(stream)
      },
    }),
  )

/** A connection on which nothing arrives until the request is aborted. */
const silence = (signal: AbortSignal) =>
  new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)))

test.each<[string, (signal: AbortSignal) => Promise<Response>, boolean]>([
  ['a missing file', async () => new Response('', { status: 404 }), false],
  ['a server that fails', async () => new Response('', { status: 500 }), true],
  ['a server that is down', async () => new Response('', { status: 502 }), true],
  ['a missing connection', () => Promise.reject(new TypeError('Failed to fetch')), true],
  [
    'a connection that breaks half-way',
    async () => halfFile(stream => stream.error(new TypeError('broken'))),
    true,
  ],
  ['a silent connection', silence, true],
  [
    'a connection that falls silent half-way',
    async signal => halfFile(stream => signal.addEventListener('abort', () => stream.error(signal.reason))),
    true,
  ],
])('loading fails after %s, and the error says whether to retry', async (_case, answer, isOutOfReach) => {
  vi.stubGlobal('fetch', (_path: string, { signal }: { signal: AbortSignal }) => answer(signal))
  const failure = files.read('a.png').catch(error => error)
  await vi.advanceTimersByTimeAsync(11_000)
  const error = await failure
  expect(error).toBeInstanceOf(Error)
  expect(error instanceof ConnectionError).toBe(isOutOfReach)
})

test('a slow download may take any time while data still arrives', async () => {
  const parts = 30
  vi.stubGlobal(
    'fetch',
    async (_path: string, { signal }: { signal: AbortSignal }) =>
      new Response(
        new ReadableStream({
          async start(stream) {
            signal.addEventListener('abort', () => stream.error(signal.reason))
            for (let i = 0; i < parts; i++) {
              await new Promise(resolve => setTimeout(resolve, 2000))
              stream.enqueue(new Uint8Array(2))
            }
            stream.close()
          },
        }),
      ),
  )
  const file = files.read('a.png')
  await vi.advanceTimersByTimeAsync(parts * 2000)
  expect(await file).toHaveLength(2 * parts)
})

test('a page that was suspended during a download reads the data that has arrived meanwhile', async () => {
  let arrive: (answer: Response) => void
  const answer = (signal: AbortSignal) =>
    Promise.race([silence(signal), new Promise<Response>(resolve => (arrive = resolve))])
  vi.stubGlobal('fetch', (_path: string, { signal }: { signal: AbortSignal }) => answer(signal))
  const file = files.read('a.png')
  // After a suspension of any length the browser runs each timer once, and delivers the data only then.
  vi.advanceTimersToNextTimer()
  arrive!(new Response('abc'))
  expect(await file).toHaveLength(3)
})
