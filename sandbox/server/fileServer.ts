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

/** Their names change with their content. */
const NAMED_BY_CONTENT = /^\/assets\//

/** Serves the built client, and the content from where it was built. */
export function fileServer(client: ReadonlyMap<string, string>): FileServer {
  const packed = new Map<string, Buffer>()
  return ({ url = '/', headers }, response) => {
    const path = decodeURIComponent(url.split('?')[0]!)
    const name = path === '/' ? '/index.html' : path
    const page = client.get(name)
    if (page === undefined) return sendFile(path, headers, response)
    if (!packed.has(name)) packed.set(name, gzipSync(page))
    const canUnpack = takesGzip(headers)
    response
      .writeHead(200, {
        'Content-Type': typeOf(path),
        'Cache-Control': NAMED_BY_CONTENT.test(name) ? 'max-age=31536000, immutable' : 'no-cache',
        'Content-Security-Policy': POLICY,
        ...(canUnpack && { 'Content-Encoding': 'gzip' }),
      })
      .end(canUnpack ? packed.get(name) : page)
  }
}

async function sendFile(path: string, headers: IncomingHttpHeaders, response: ServerResponse) {
  // Joined to the root first, so that no path leads out of the folder, on Windows neither.
  const file = join(PUBLIC, join('/', path))
  const found = await stat(file).catch(() => undefined)
  if (!found?.isFile()) return response.writeHead(404).end()
  const ETag = `"${found.size}-${found.mtimeMs}"`
  if (headers['if-none-match'] === ETag) return response.writeHead(304).end()
  const head = { 'Content-Type': typeOf(path), 'Cache-Control': 'no-cache', ETag }
  if (TEXTS.has(extname(path)) && takesGzip(headers)) {
    response.writeHead(200, { ...head, 'Content-Encoding': 'gzip' }).end(gzipSync(await readFile(file)))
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
