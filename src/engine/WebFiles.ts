import { type FileDevice, OutOfReach, SHIPPED_FILES } from './Files'
import { PictureSource } from './PictureSource'

/** A line from which nothing comes for so many seconds is broken. */
const SILENCE = 10

/**
 * Shipped files from the web server that served the page. They keep their names, so they are asked for with the number
 * of the build: no browser takes an old one from its memory for a new game.
 */
export class WebFiles implements FileDevice {
  private constructor(private readonly shipped: ReadonlySet<string> | null) {}

  static async open() {
    try {
      const bytes = await download(SHIPPED_FILES)
      return new WebFiles(new Set(JSON.parse(new TextDecoder().decode(bytes)) as string[]))
    } catch (error) {
      if (error instanceof OutOfReach) throw error
      console.error(`${SHIPPED_FILES} cannot be loaded, so every file is taken to exist:`, error)
      return new WebFiles(null)
    }
  }

  read(path: string) {
    return download(path)
  }

  exists(path: string) {
    return this.shipped?.has(path) ?? true
  }

  decode(bytes: Uint8Array) {
    return PictureSource.open(new Blob([bytes as Uint8Array<ArrayBuffer>]))
  }
}

async function download(path: string) {
  const { status, bytes } = await ask(path).catch((error: Error) => {
    throw new OutOfReach(error.message)
  })
  if (status === 200) return bytes
  const reason = `the server answers ${status}`
  throw status >= 500 ? new OutOfReach(reason) : new Error(reason)
}

/**
 * Fails with the line, also with one from which nothing more comes. A page that was held up hears its timers before what
 * has come meanwhile: so the seconds are counted one by one, and such a time is one of them.
 */
async function ask(path: string) {
  const line = new AbortController()
  let silence = 0
  const watch = setInterval(() => {
    if (++silence === SILENCE) line.abort(new Error(`nothing came for ${SILENCE} seconds`))
  }, 1000)
  try {
    const answer = await fetch(`${path}?${import.meta.env.VITE_CONTENT ?? ''}`, { signal: line.signal })
    const heard = new TransformStream<Uint8Array, Uint8Array>({
      transform(part, out) {
        silence = 0
        out.enqueue(part)
      },
    })
    const bytes = await new Response(answer.body?.pipeThrough(heard)).arrayBuffer()
    return { status: answer.status, bytes: new Uint8Array(bytes) }
  } finally {
    clearInterval(watch)
  }
}
