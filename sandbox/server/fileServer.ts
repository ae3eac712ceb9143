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

/** What is sent packed; pictures, sounds and tables are so already. */
const TEXTS = new Set(['.html', '.js', '.css', '.json', '.plist'])

/** What only a header can forbid; the rest stands in the page. */
const POLICY = "script-src 'self'; object-src 'none'; base-uri 'none'; frame-ancestors 'self'"

/** Whatever is not kept is asked after again at every start and on every map, which on a phone's line takes seconds. */
const FOR_GOOD = 'max-age=31536000, immutable'

/** Serves the built client, and the content from where it was built. */
export function fileServer(client: ReadonlyMap<string, string>): FileServer {
  const packed = new Map<string, Buffer>()
  const startedAt = Date.now()
  // With it this page asks for its content. One of another build, still open somewhere, would keep it under a wrong one.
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
        'Cache-Control': name.startsWith('/assets/') ? FOR_GOOD : 'no-cache',
        'Content-Security-Policy': POLICY,
        ...(canUnpack && { 'Content-Encoding': 'gzip' }),
      })
      .end(canUnpack ? packed.get(name) : page)
  }
}

/** Kept for good is what was there before that time, in milliseconds. */
async function sendFile(
  path: string,
  keptBefore: number,
  headers: IncomingHttpHeaders,
  response: ServerResponse,
) {
  // Joined to the root first, so that no path leads out of the folder, on Windows neither.
  const file = join(PUBLIC, join('/', path))
  const found = await stat(file).catch(() => undefined)
  if (!found?.isFile()) return response.writeHead(404).end()
  const ETag = `"${found.size}-${found.mtimeMs}"`
  if (headers['if-none-match'] === ETag) return response.writeHead(304).end()
  const keeping = found.mtimeMs < keptBefore ? FOR_GOOD : 'no-cache'
  const head = { 'Content-Type': typeOf(path), 'Cache-Control': keeping, ETag }
  if (TEXTS.has(extname(path)) && takesGzip(headers)) {
    // First, or browsers would keep the error under this head.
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
