import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { type WebSocket, WebSocketServer } from 'ws'
import { Clock } from './Clock'
import { isDeveloperPath, isOwnRequest, visit } from './developers'
import type { Socket } from './Player'
import { WebService } from './WebService'
import { World } from './World'

/** Only this machine. */
const LOOPBACK = '127.0.0.1'
/** Ten seconds of speech are a fifth of it. */
const MOST_BODY = 1 << 20
/** No request of a client is longer than the length field of a packet can say. */
const MOST_FRAME = 1 << 16
/** Who does not read what he is told is cut off, in bytes. Developers who skip ten years are told a third of it at once. */
const MOST_UNREAD = 64 << 20

/** Answers what is no service of the game: the page and its files. */
export type FileServer = (request: IncomingMessage, response: ServerResponse) => unknown

const noFiles: FileServer = (_request, response) => response.writeHead(404).end()

export interface SandboxOptions {
  /** The address at which this machine answers. */
  host?: string
  port?: number
  clock?: Clock
  files?: FileServer
}

/** All that one machine needs at the other end of the client, on one port that only this machine reaches by default. */
export async function startSandbox(options: SandboxOptions = {}) {
  const { host = LOOPBACK, port = 0, clock = new Clock(), files = noFiles } = options
  const world = new World(clock)
  const service = new WebService(clock, world)
  const http = createServer((request, response) => {
    response.setHeader('X-Content-Type-Options', 'nosniff')
    answer(world, service, files, request, response).catch(error => {
      console.warn(`${request.url?.split('?')[0]} failed: ${error}`)
      if (!response.headersSent) response.writeHead(500, { Connection: 'close' })
      response.end(String(error))
    })
  })
  // One request of each client in turn: who sends thousands must not keep the others waiting.
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: MOST_FRAME,
    allowSynchronousEvents: false,
  })
  http.on('upgrade', (request, socket, head) => {
    // A client may vanish before it is answered.
    socket.on('error', () => {})
    // The page under development has a socket of its own on this port.
    if (request.headers['sec-websocket-protocol'] && http.listenerCount('upgrade') > 1) return
    sockets.handleUpgrade(request, socket, head, client => connect(world, client))
  })
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject)
    http.listen(port, host, resolve)
  })
  const address = http.address() as AddressInfo
  return {
    world,
    http,
    port: address.port,
    url: `http://${host}:${address.port}`,
    async close() {
      for (const client of sockets.clients) client.terminate()
      http.closeAllConnections()
      await new Promise(resolve => http.close(resolve))
    },
  }
}

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>

function connect(world: World, socket: WebSocket) {
  const player = world.connect(attentive(socket))
  // A client that breaks the rules of web sockets is cut off by the library; its end comes as any other.
  socket.on('error', () => {})
  socket.on('close', () => world.disconnect(player))
  socket.on('message', (data: Buffer, isBinary) => {
    if (isBinary && isOneRequest(data)) world.receive(player, data)
    else player.close()
  })
}

/** What nobody reads would fill the memory, also when he asks for nothing himself. */
function attentive(socket: WebSocket): Socket {
  return {
    OPEN: socket.OPEN,
    get readyState() {
      return socket.readyState
    },
    send(bytes) {
      socket.send(bytes)
      if (socket.bufferedAmount > MOST_UNREAD) socket.terminate()
    },
    close: () => socket.close(),
  }
}

/** The client sends each by itself. */
function isOneRequest(data: Buffer) {
  return data.length > 2 && data.readInt16BE() + 2 === data.length
}

async function answer(
  world: World,
  service: WebService,
  files: FileServer,
  request: IncomingMessage,
  response: ServerResponse,
) {
  const host = request.headers.host ?? LOOPBACK
  const { pathname, searchParams } = new URL(request.url ?? '/', `http://${host}`)
  if (!/^\/(game|voice|packs)\//.test(pathname)) return await files(request, response)
  if (isDeveloperPath(pathname) && !isOwnRequest(request)) {
    return response.writeHead(403).end('Only the machine that runs the server can do this.')
  }
  const reply =
    visit(world, pathname) ?? (await service.answer(pathname, searchParams, await readBody(request), host))
  if (reply === undefined) return response.writeHead(404).end()
  const headers = {
    // Also what a client has uploaded: no browser must run any of it.
    'Content-Type': typeof reply === 'string' ? 'text/plain; charset=utf-8' : 'application/octet-stream',
    'Cache-Control': 'no-store',
    'Access-Control-Allow-Origin': '*',
  }
  response.writeHead(200, headers).end(reply)
}

async function readBody(request: IncomingMessage) {
  const parts: Buffer[] = []
  let size = 0
  for await (const part of request) {
    size += part.length
    if (size > MOST_BODY) throw new Error(`more than ${MOST_BODY} bytes`)
    parts.push(part)
  }
  return Buffer.concat(parts)
}
