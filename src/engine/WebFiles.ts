import { ConnectionError, type FileDevice, SHIPPED_FILES } from './Files'
import { PictureSource } from './PictureSource'

/** A connection that delivers nothing for this long counts as broken. */
const MAX_SILENT_SECONDS = 10

/**
 * Loads shipped files from the web server. Their names do not change between builds, so each request carries the number
 * of the build. Otherwise browsers would use old files from their cache.
 */
export class WebFiles implements FileDevice {
  /** `shippedPaths` is null if the list of shipped files could not be loaded. */
  private constructor(private readonly shippedPaths: ReadonlySet<string> | null) {}

  static async open() {
    try {
      const bytes = await download(SHIPPED_FILES)
      return new WebFiles(new Set(JSON.parse(new TextDecoder().decode(bytes)) as string[]))
    } catch (error) {
      if (error instanceof ConnectionError) throw error
      console.error(`${SHIPPED_FILES} cannot be loaded, so every file is taken to exist:`, error)
      return new WebFiles(null)
    }
  }

  read(path: string) {
    return download(path)
  }

  exists(path: string) {
    return this.shippedPaths?.has(path) ?? true
  }

  decode(bytes: Uint8Array) {
    return PictureSource.open(new Blob([bytes as Uint8Array<ArrayBuffer>]))
  }
}

async function download(path: string) {
  const { status, bytes } = await fetchWhileDataArrives(path).catch((error: Error) => {
    throw new ConnectionError(error.message)
  })
  if (status === 200) return bytes
  const reason = `the server answers ${status}`
  throw status >= 500 ? new ConnectionError(reason) : new Error(reason)
}

/**
 * Fails when the connection breaks or delivers nothing for too long. The silent seconds are counted one by one instead
 * of with a single timeout: a page that was suspended runs its timers before it sees the data that has arrived
 * meanwhile, and this way the suspension counts as only one second.
 */
async function fetchWhileDataArrives(path: string) {
  const abort = new AbortController()
  let silentSeconds = 0
  const timer = setInterval(() => {
    silentSeconds++
    if (silentSeconds < MAX_SILENT_SECONDS) return
    abort.abort(new Error(`nothing came for ${MAX_SILENT_SECONDS} seconds`))
  }, 1000)
  const resetOnData = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, out) {
      silentSeconds = 0
      out.enqueue(part)
    },
  })
  try {
    const buildNumber = import.meta.env.VITE_CONTENT ?? ''
    const response = await fetch(`${path}?${buildNumber}`, { signal: abort.signal })
    const bytes = await new Response(response.body?.pipeThrough(resetOnData)).arrayBuffer()
    return { status: response.status, bytes: new Uint8Array(bytes) }
  } finally {
    clearInterval(timer)
  }
}
