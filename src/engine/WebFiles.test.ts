import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { OutOfReach } from './Files'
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

/** Gives half a file, and then does what a line can do. */
const halfA = (ending: (line: ReadableStreamDefaultController) => void) =>
  new Response(
    new ReadableStream({
      start(line) {
        line.enqueue(new Uint8Array(3))
        ending(line)
      },
    }),
  )

/** Says nothing until it is given up. */
const silence = (signal: AbortSignal) =>
  new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)))

test.each<[string, (signal: AbortSignal) => Promise<Response>, boolean]>([
  ['a missing file', async () => new Response('', { status: 404 }), false],
  ['a server that fails', async () => new Response('', { status: 500 }), true],
  ['a server that is down', async () => new Response('', { status: 502 }), true],
  ['a line that is down', () => Promise.reject(new TypeError('Failed to fetch')), true],
  ['a line that breaks in the middle', async () => halfA(line => line.error(new TypeError('broken'))), true],
  ['a silent line', silence, true],
  [
    'a line that falls silent in the middle',
    async signal => halfA(line => signal.addEventListener('abort', () => line.error(signal.reason))),
    true,
  ],
])('after %s the file is given up or asked for again', async (_case, answer, isOutOfReach) => {
  vi.stubGlobal('fetch', (_path: string, { signal }: { signal: AbortSignal }) => answer(signal))
  const failure = files.read('a.png').catch(error => error)
  await vi.advanceTimersByTimeAsync(11_000)
  const error = await failure
  expect(error).toBeInstanceOf(Error)
  expect(error instanceof OutOfReach).toBe(isOutOfReach)
})

test('a slow line is waited for as long as something comes', async () => {
  const parts = 30
  vi.stubGlobal(
    'fetch',
    async (_path: string, { signal }: { signal: AbortSignal }) =>
      new Response(
        new ReadableStream({
          async start(line) {
            signal.addEventListener('abort', () => line.error(signal.reason))
            for (let i = 0; i < parts; i++) {
              await new Promise(resolve => setTimeout(resolve, 2000))
              line.enqueue(new Uint8Array(2))
            }
            line.close()
          },
        }),
      ),
  )
  const file = files.read('a.png')
  await vi.advanceTimersByTimeAsync(parts * 2000)
  expect(await file).toHaveLength(2 * parts)
})

test('a page that was held up reads what has come meanwhile', async () => {
  let arrive: (answer: Response) => void
  const answer = (signal: AbortSignal) =>
    Promise.race([silence(signal), new Promise<Response>(resolve => (arrive = resolve))])
  vi.stubGlobal('fetch', (_path: string, { signal }: { signal: AbortSignal }) => answer(signal))
  const file = files.read('a.png')
  // However long it was, the browser then calls each timer once, and the line after them.
  vi.advanceTimersToNextTimer()
  arrive!(new Response('abc'))
  expect(await file).toHaveLength(3)
})
