import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import { type AddressInfo, createServer as createSocketServer, isIPv6 } from 'node:net'
import { type WebSocket, WebSocketServer } from 'ws'
import { Clock } from './Clock'
import { isDeveloperPath, isOwnRequest, runDeveloperCommand } from './developers'
import type { Socket } from './Player'
import { WebService } from './WebService'
import { World } from './World'

/** Reachable from this machine only. */
const LOOPBACK = '127.0.0.1'
/** In bytes. A voice message of ten seconds needs a fifth of it. */
const MAX_BODY = 1 << 20
/** In bytes. The length field of a packet allows no more. */
const MAX_FRAME = 1 << 16
/** A client that leaves this many bytes unread is disconnected. Skipping ten years sends a third of it at once. */
const MAX_UNREAD = 64 << 20

/** Answers the requests that are for no game service: the page and its files. */
export type FileServer = (request: IncomingMessage, response: ServerResponse) => unknown

const noFiles: FileServer = (_request, response) => response.writeHead(404).end()

export interface SandboxOptions {
  /** The network address to listen on. */
  host?: string
  port?: number
  clock?: Clock
  files?: FileServer
}

/** Starts the game server and the web services on one port. By default only this machine can reach it. */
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
  // Handles one message of each client in turn, so that a client that sends thousands does not delay the others.
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: MAX_FRAME,
    allowSynchronousEvents: false,
  })
  http.on('upgrade', (request, socket, head) => {
    // The client may disconnect before it is answered.
    socket.on('error', () => {})
    // The development server has a WebSocket of its own on this port.
    if (request.headers['sec-websocket-protocol'] && http.listenerCount('upgrade') > 1) return
    sockets.handleUpgrade(request, socket, head, client => connect(world, client))
  })
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject)
    http.listen(port, host, resolve)
  })
  const { port: openPort } = http.address() as AddressInfo
  // A server that is open to the network also answers at the loopback address, where developers can move the time. If
  // it listens on all addresses, this one is already in use.
  const loopback = createSocketServer(socket => http.emit('connection', socket)).on('error', () => {})
  if (host !== LOOPBACK) loopback.listen(openPort, LOOPBACK)
  return {
    world,
    http,
    port: openPort,
    url: `http://${isIPv6(host) ? `[${host}]` : host}:${openPort}`,
    async close() {
      loopback.close()
      for (const client of sockets.clients) client.terminate()
      http.closeAllConnections()
      await new Promise(resolve => http.close(resolve))
    },
  }
}

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>

function connect(world: World, socket: WebSocket) {
  const player = world.connect(limitUnread(socket))
  // The library closes the connection when a client violates the protocol. The close event follows.
  socket.on('error', () => {})
  socket.on('close', () => world.disconnect(player))
  socket.on('message', (data: Buffer, isBinary) => {
    if (isBinary && isSinglePacket(data)) world.receive(player, data)
    else player.close()
  })
}

/** Disconnects clients that do not read their messages, which would fill the memory. */
function limitUnread(socket: WebSocket): Socket {
  return {
    OPEN: socket.OPEN,
    get readyState() {
      return socket.readyState
    },
    send(bytes) {
      socket.send(bytes)
      if (socket.bufferedAmount > MAX_UNREAD) socket.terminate()
    },
    close: () => socket.close(),
  }
}

/** The client sends each packet in a frame of its own. */
function isSinglePacket(data: Buffer) {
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
    return response.writeHead(403).end('Open this on the machine that runs the server, at 127.0.0.1.')
  }
  const reply =
    runDeveloperCommand(world, pathname) ??
    (await service.answer(pathname, searchParams, await readBody(request), host))
  if (reply === undefined) return response.writeHead(404).end()
  const headers = {
    // Browsers must not run the content: some of it was uploaded by players.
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
    if (size > MAX_BODY) throw new Error(`more than ${MAX_BODY} bytes`)
    parts.push(part)
  }
  return Buffer.concat(parts)
}
