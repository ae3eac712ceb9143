import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import type { ServerResponse } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { fileURLToPath } from 'node:url'
import type { FileServer } from './Sandbox'

const PUBLIC = fileURLToPath(new URL('../../public', import.meta.url))

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.mp3': 'audio/mpeg',
}

/** What only a header can forbid; the rest stands in the page. */
const POLICY = "script-src 'self'; object-src 'none'; base-uri 'none'; frame-ancestors 'self'"

/** Serves the built client, and the content from where it was built. */
export function fileServer(client: ReadonlyMap<string, string>): FileServer {
  return ({ url = '/', headers }, response) => {
    const path = decodeURIComponent(url.split('?')[0]!)
    const page = client.get(path === '/' ? '/index.html' : path)
    if (page === undefined) return sendFile(path, headers['if-none-match'], response)
    response
      .writeHead(200, {
        'Content-Type': typeOf(path),
        'Cache-Control': 'no-cache',
        'Content-Security-Policy': POLICY,
      })
      .end(page)
  }
}

async function sendFile(path: string, known: string | undefined, response: ServerResponse) {
  // Normalized from the root on, so that no path leads out of the folder.
  const file = join(PUBLIC, normalize(`/${path}`))
  const found = await stat(file).catch(() => undefined)
  if (!found?.isFile()) return response.writeHead(404).end()
  const ETag = `"${found.size}-${found.mtimeMs}"`
  if (known === ETag) return response.writeHead(304).end()
  response.writeHead(200, {
    'Content-Type': typeOf(path),
    'Content-Length': found.size,
    'Cache-Control': 'no-cache',
    ETag,
  })
  await pipeline(createReadStream(file), response)
}

function typeOf(path: string) {
  return path === '/' ? TYPES['.html']! : (TYPES[extname(path)] ?? 'application/octet-stream')
}
