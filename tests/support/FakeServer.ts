import { vi } from 'vitest'
import { facade } from '../../src/core/roots'
import type { GameConfig } from '../../src/host/GameConfig'
import { readPackets } from '../../src/net/packets'
import { bytes } from './bytes'
import { makeRoots } from './roots'

/** A web socket that leads nowhere: the test plays its other end. */
export class FakeSocket {
  static readonly OPEN = 1
  /** All sockets that the client has opened, the latest last. */
  static all: FakeSocket[] = []
  readyState = 0
  onopen: (() => void) | null = null
  onclose: (() => void) | null = null
  onerror: (() => void) | null = null
  onmessage: ((event: { data: ArrayBuffer }) => void) | null = null
  sent: Uint8Array[] = []

  constructor(readonly url: string) {
    FakeSocket.all.push(this)
  }

  send(frame: Uint8Array) {
    this.sent.push(frame)
  }

  close() {
    this.readyState = 3
  }

  /** Tells the client that the connection stands. */
  open() {
    this.readyState = FakeSocket.OPEN
    this.onopen?.()
  }

  /** Tells the client that the connection is closed, after an error if `isBroken`. */
  end(isBroken = false) {
    this.readyState = 3
    if (isBroken) this.onerror?.()
    this.onclose?.()
  }

  receive(...frame: number[]) {
    this.onmessage?.({ data: new Uint8Array(frame).buffer })
  }
}

/**
 * Makes `gameData` and `facade` with an open connection, over which the test reads and sends messages as literal bytes
 * (see `bytes`).
 */
export class FakeServer {
  private constructor(private readonly socket: FakeSocket) {}

  static connect(config?: Partial<GameConfig>) {
    vi.stubGlobal('WebSocket', FakeSocket)
    makeRoots(config)
    const ignore = () => {}
    facade.messageManager.setCallbacks(ignore, ignore, ignore, FakeServer)
    facade.messageManager.connect('127.0.0.1', 9)
    const socket = FakeSocket.all.at(-1)!
    socket.open()
    return new FakeServer(socket)
  }

  /** Sends a message to the client, which has handled it when this returns. */
  send(code: number, payload = '') {
    const content = bytes(payload).toArray()
    const length = content.length + 2
    this.socket.receive(length >> 8, length & 0xff, code >> 8, code & 0xff, ...content)
    facade.ticker.runTicks(1 / 60)
  }

  /** Returns what the client has sent since the last call, each message with its code and payload. */
  takeRequests() {
    const requests: [code: number, payload: number[]][] = []
    for (const frame of this.socket.sent.splice(0)) {
      readPackets(frame, (code, payload) => requests.push([code, payload.toArray()]))
    }
    return requests
  }
}

/** A message as `takeRequests` returns it, for comparisons. */
export function request(code: number, payload = ''): [code: number, payload: number[]] {
  return [code, bytes(payload).toArray()]
}
