import { secured } from '../host/http'
import type { ByteArray } from './ByteArray'
import { endPacket } from './packets'

/** What a connection tells who opened it. One that never stood has failed, one that stood is lost. */
export interface SocketListener {
  opened(): void
  /** Its end follows, and tells the same. */
  erred?(): void
  failed(): void
  lost(): void
  received(frame: Uint8Array): void
}

/** A connection of the browser to the game server. Who closes it hears no more of it. */
export class BrowserSocket {
  private readonly socket: WebSocket

  constructor(ip: string, port: number, listener: SocketListener) {
    const socket = new WebSocket(secured(`ws://${ip}:${port}`))
    this.socket = socket
    let wasOpen = false
    socket.binaryType = 'arraybuffer'
    socket.onopen = () => {
      wasOpen = true
      listener.opened()
    }
    socket.onerror = () => listener.erred?.()
    socket.onclose = () => (wasOpen ? listener.lost() : listener.failed())
    socket.onmessage = ({ data }: MessageEvent<unknown>) => {
      // The game speaks in bytes only; a text is none of its messages.
      if (data instanceof ArrayBuffer) listener.received(new Uint8Array(data))
    }
  }

  isOpen() {
    return this.socket.readyState === WebSocket.OPEN
  }

  send(message: ByteArray) {
    if (this.isOpen()) this.socket.send(endPacket(message))
  }

  close() {
    this.socket.onopen = this.socket.onerror = this.socket.onclose = this.socket.onmessage = null
    this.socket.close()
  }
}
