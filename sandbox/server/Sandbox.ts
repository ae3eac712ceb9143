import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import { type AddressInfo, createServer as createSocketServer, isIPv6 } from 'node:net'
import { type WebSocket, WebSocketServer } from 'ws'
import { Clock } from './Clock'
import { isDeveloperPath, isOwnRequest, runDeveloperCommand } from './developers'
import type { Socket } from './Player'
import { WebService } from './WebService'
import { World } from './World'

/** Reachable from this machine only. */
const LOOPBACK = '127.0.0.1'
const KILOBYTE = 1024
const MEGABYTE = 1024 * KILOBYTE
/** The largest request body, in bytes. A voice message of ten seconds needs a fifth of it. */
const MAX_BODY_SIZE = MEGABYTE
/** The length field of a packet allows no more. */
const MAX_FRAME_SIZE = 64 * KILOBYTE
/**
 * A client is disconnected when this many bytes wait to be read by it. The longest reply, after a developer has skipped
 * ten years, has a third of this size.
 */
const MAX_UNREAD_SIZE = 64 * MEGABYTE

/** Serves the page of the game and its files. All other requests go to the web services. */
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
  const services = { world, web: new WebService(clock, world), files }
  const http = createServer((request, response) => {
    response.setHeader('X-Content-Type-Options', 'nosniff')
    answer(services, request, response).catch(error => {
      console.warn(`${request.url?.split('?')[0]} failed: ${error}`)
      if (!response.headersSent) response.writeHead(500, { Connection: 'close' })
      response.end(String(error))
    })
  })
  const sockets = acceptSockets(http, world)
  const openPort = await listen(http, port, host)
  const loopback = host === LOOPBACK ? undefined : answerAtLoopback(http, openPort)
  return {
    world,
    http,
    port: openPort,
    url: `http://${isIPv6(host) ? `[${host}]` : host}:${openPort}`,
    async close() {
      loopback?.close()
      for (const client of sockets.clients) client.terminate()
      http.closeAllConnections()
      await new Promise(resolve => http.close(resolve))
    },
  }
}

/** Returns the port, which the system chooses if the given one is 0. */
async function listen(http: Server, port: number, host: string) {
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject)
    http.listen(port, host, resolve)
  })
  return (http.address() as AddressInfo).port
}

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>

function acceptSockets(http: Server, world: World) {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: MAX_FRAME_SIZE,
    // Handles one message of each client in turn, so that a client that sends thousands does not delay the others.
    allowSynchronousEvents: false,
  })
  http.on('upgrade', (request, socket, head) => {
    // The client may disconnect before it is answered.
    socket.on('error', () => {})
    // During development, Vite's own WebSocket uses the same port. Only its requests name a protocol.
    const isForDevServer = request.headers['sec-websocket-protocol'] && http.listenerCount('upgrade') > 1
    if (isForDevServer) return
    sockets.handleUpgrade(request, socket, head, client => connect(world, client))
  })
  return sockets
}

/**
 * Developers can move the time only at the loopback address, so a server that is open to the network listens there,
 * too. If it listens on all addresses, the loopback address is already in use, and this fails silently.
 */
function answerAtLoopback(http: Server, port: number) {
  return createSocketServer(socket => http.emit('connection', socket))
    .on('error', () => {})
    .listen(port, LOOPBACK)
}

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
      if (socket.bufferedAmount > MAX_UNREAD_SIZE) socket.terminate()
    },
    close: () => socket.close(),
  }
}

/** A packet begins with its length, which does not include this field. */
const LENGTH_FIELD_SIZE = 2

/** The client sends each packet in a frame of its own. */
function isSinglePacket(frame: Buffer) {
  return frame.length > LENGTH_FIELD_SIZE && frame.readInt16BE() + LENGTH_FIELD_SIZE === frame.length
}

interface Services {
  world: World
  web: WebService
  files: FileServer
}

async function answer({ world, web, files }: Services, request: IncomingMessage, response: ServerResponse) {
  const host = request.headers.host ?? LOOPBACK
  const { pathname, searchParams } = new URL(request.url ?? '/', `http://${host}`)
  if (!/^\/(game|voice|packs)\//.test(pathname)) return await files(request, response)
  if (isDeveloperPath(pathname) && !isOwnRequest(request)) {
    return response.writeHead(403).end('Open this on the machine that runs the server, at 127.0.0.1.')
  }
  const reply =
    runDeveloperCommand(world, pathname) ??
    (await web.answer(pathname, searchParams, await readBody(request), host))
  if (reply === undefined) response.writeHead(404).end()
  else sendReply(response, reply)
}

function sendReply(response: ServerResponse, reply: string | Uint8Array) {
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
    if (size > MAX_BODY_SIZE) throw new Error(`more than ${MAX_BODY_SIZE} bytes`)
    parts.push(part)
  }
  return Buffer.concat(parts)
}
