import { createReadStream } from 'node:fs'
import { readFile, stat } from 'node:fs/promises'
import type { IncomingHttpHeaders, ServerResponse } from 'node:http'
import { extname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import type { FileServer } from './Sandbox'

const PUBLIC_FOLDER = fileURLToPath(new URL('../../public', import.meta.url))

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.plist': 'application/json',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.mp3': 'audio/mpeg',
}

/** Files of these types are sent with gzip. Pictures, sounds and tables are compressed already. */
const UNCOMPRESSED_TYPES = new Set(['.html', '.js', '.css', '.json', '.plist'])

/** The part of the content security policy that works only as a header. The rest is in the page. */
const POLICY = "script-src 'self'; object-src 'none'; base-uri 'none'; frame-ancestors 'self'"

// Browsers ask for files with `REVALIDATE` at every start and on every map, which takes seconds on a phone.
const CACHE_FOREVER = 'max-age=31536000, immutable'
const REVALIDATE = 'no-cache'

/** Serves the built client from memory, and the content from the folder `public/`. */
export function fileServer(client: ReadonlyMap<string, string>): FileServer {
  const startedAt = Date.now()
  const clientFiles = new ClientFiles(client)
  // The page asks for its content with this number. A page of an older build that is still open must not cache the new
  // content under the old number.
  const contentNumber = /boot\.js(\?\w+)/.exec(client.get('/index.html') ?? '')?.[1]

  return ({ url = '/', headers }, response) => {
    const path = decodeURIComponent(url.split('?')[0]!)
    const name = path === '/' ? '/index.html' : path
    if (client.has(name)) return clientFiles.send(name, headers, response)
    const hasNumber = contentNumber !== undefined && url.endsWith(contentNumber)
    return sendContentFile(path, { cacheIfOlderThan: hasNumber ? startedAt : 0 }, headers, response)
  }
}

/** The built page and its scripts. */
class ClientFiles {
  private readonly compressed = new Map<string, Buffer>()

  constructor(private readonly texts: ReadonlyMap<string, string>) {}

  send(name: string, requestHeaders: IncomingHttpHeaders, response: ServerResponse) {
    const headers = {
      'Content-Type': contentTypeOf(name),
      // The names of the scripts change with their content.
      'Cache-Control': name.startsWith('/assets/') ? CACHE_FOREVER : REVALIDATE,
      'Content-Security-Policy': POLICY,
    }
    if (acceptsGzip(requestHeaders))
      response.writeHead(200, { ...headers, 'Content-Encoding': 'gzip' }).end(this.compress(name))
    else response.writeHead(200, headers).end(this.texts.get(name))
  }

  private compress(name: string) {
    const compressed = this.compressed.get(name) ?? gzipSync(this.texts.get(name)!)
    this.compressed.set(name, compressed)
    return compressed
  }
}

/** Files that were last changed before `cacheIfOlderThan`, in milliseconds, may be cached forever. */
async function sendContentFile(
  path: string,
  { cacheIfOlderThan }: { cacheIfOlderThan: number },
  requestHeaders: IncomingHttpHeaders,
  response: ServerResponse,
) {
  // Joining the path with the root first removes every `..`, so that it cannot leave the folder, not even on Windows.
  const file = join(PUBLIC_FOLDER, join('/', path))
  const stats = await stat(file).catch(() => undefined)
  if (!stats?.isFile()) return response.writeHead(404).end()
  const ETag = `"${stats.size}-${stats.mtimeMs}"`
  if (requestHeaders['if-none-match'] === ETag) return response.writeHead(304).end()
  const headers = {
    'Content-Type': contentTypeOf(path),
    'Cache-Control': stats.mtimeMs < cacheIfOlderThan ? CACHE_FOREVER : REVALIDATE,
    ETag,
  }
  if (UNCOMPRESSED_TYPES.has(extname(path)) && acceptsGzip(requestHeaders)) {
    // Read before the headers are sent, or browsers would cache an error.
    const text = gzipSync(await readFile(file))
    response.writeHead(200, { ...headers, 'Content-Encoding': 'gzip' }).end(text)
    return
  }
  response.writeHead(200, { ...headers, 'Content-Length': stats.size })
  await pipeline(createReadStream(file), response)
}

function acceptsGzip(headers: IncomingHttpHeaders) {
  return String(headers['accept-encoding']).includes('gzip')
}

function contentTypeOf(path: string) {
  return CONTENT_TYPES[extname(path)] ?? 'application/octet-stream'
}
