import { createReadStream } from 'node:fs'
import { readFile, stat } from 'node:fs/promises'
import type { IncomingHttpHeaders, ServerResponse } from 'node:http'
import { extname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import type { FileServer } from './Sandbox'

const PUBLIC = fileURLToPath(new URL('../../public', import.meta.url))

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.plist': 'application/json',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.mp3': 'audio/mpeg',
}

/** These are sent with gzip. Pictures, sounds and tables are compressed already. */
const TEXTS = new Set(['.html', '.js', '.css', '.json', '.plist'])

/** The part of the content security policy that works only as a header. The rest is in the page. */
const POLICY = "script-src 'self'; object-src 'none'; base-uri 'none'; frame-ancestors 'self'"

/**
 * For files that never change. Browsers ask for all other files again at every start and on every map, which takes
 * seconds on a phone.
 */
const CACHE_FOREVER = 'max-age=31536000, immutable'

/** Serves the built client from memory, and the content from the folder `public/`. */
export function fileServer(client: ReadonlyMap<string, string>): FileServer {
  const packed = new Map<string, Buffer>()
  const startedAt = Date.now()
  // This page asks for its content with its build number. A page of an older build that is still open must not cache
  // the new content under the old number.
  const number = /boot\.js(\?\w+)/.exec(client.get('/index.html') ?? '')?.[1]
  return ({ url = '/', headers }, response) => {
    const path = decodeURIComponent(url.split('?')[0]!)
    const name = path === '/' ? '/index.html' : path
    const page = client.get(name)
    if (page === undefined) {
      const isNumbered = number !== undefined && url.endsWith(number)
      return sendFile(path, isNumbered ? startedAt : 0, headers, response)
    }
    if (!packed.has(name)) packed.set(name, gzipSync(page))
    const canUnpack = takesGzip(headers)
    response
      .writeHead(200, {
        'Content-Type': typeOf(path),
        // The names of the scripts change with their content.
        'Cache-Control': name.startsWith('/assets/') ? CACHE_FOREVER : 'no-cache',
        'Content-Security-Policy': POLICY,
        ...(canUnpack && { 'Content-Encoding': 'gzip' }),
      })
      .end(canUnpack ? packed.get(name) : page)
  }
}

/** Files that were changed before `keptBefore` (in milliseconds) may be cached forever. */
async function sendFile(
  path: string,
  keptBefore: number,
  headers: IncomingHttpHeaders,
  response: ServerResponse,
) {
  // Joining with the root first removes every `..`, so that no path leaves the folder, on Windows neither.
  const file = join(PUBLIC, join('/', path))
  const found = await stat(file).catch(() => undefined)
  if (!found?.isFile()) return response.writeHead(404).end()
  const ETag = `"${found.size}-${found.mtimeMs}"`
  if (headers['if-none-match'] === ETag) return response.writeHead(304).end()
  const keeping = found.mtimeMs < keptBefore ? CACHE_FOREVER : 'no-cache'
  const head = { 'Content-Type': typeOf(path), 'Cache-Control': keeping, ETag }
  if (TEXTS.has(extname(path)) && takesGzip(headers)) {
    // Read before the headers are sent, or browsers would cache an error.
    const text = gzipSync(await readFile(file))
    response.writeHead(200, { ...head, 'Content-Encoding': 'gzip' }).end(text)
    return
  }
  response.writeHead(200, { ...head, 'Content-Length': found.size })
  await pipeline(createReadStream(file), response)
}

function takesGzip(headers: IncomingHttpHeaders) {
  return String(headers['accept-encoding']).includes('gzip')
}

function typeOf(path: string) {
  return path === '/' ? TYPES['.html']! : (TYPES[extname(path)] ?? 'application/octet-stream')
}
