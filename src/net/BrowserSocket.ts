import { toSecureUrl } from '../host/http'
import type { ByteArray } from './ByteArray'
import { endPacket } from './packets'

export interface SocketListener {
  onOpen(): void
  /** Always followed by `onFail` or `onLost`. */
  onError?(): void
  /** The connection could not be opened. */
  onFail(): void
  /** An open connection has ended. */
  onLost(): void
  onFrame(frame: Uint8Array): void
}

/** A web socket to the game server. After `close` the listener is not called any more. */
export class BrowserSocket {
  private readonly socket: WebSocket

  constructor(ip: string, port: number, listener: SocketListener) {
    const socket = new WebSocket(toSecureUrl(`ws://${ip}:${port}`))
    this.socket = socket
    let wasOpen = false
    socket.binaryType = 'arraybuffer'
    socket.onopen = () => {
      wasOpen = true
      listener.onOpen()
    }
    socket.onerror = () => listener.onError?.()
    socket.onclose = () => (wasOpen ? listener.onLost() : listener.onFail())
    socket.onmessage = ({ data }: MessageEvent<unknown>) => {
      // All messages of the game are binary; text frames are ignored.
      if (data instanceof ArrayBuffer) listener.onFrame(new Uint8Array(data))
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
