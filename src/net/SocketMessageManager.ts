import { BrowserSocket } from './BrowserSocket'
import type { ByteArray } from './ByteArray'
import type { NativeSocket } from './MessageManagerNative'
import { readPackets, startPacket } from './packets'

type Handler = (payload: ByteArray) => void

const CONNECTED = 1
const FAILED = 0

/** The application's own connection to the game server: it frames, splits and hands out the packets by itself. */
export class SocketMessageManager implements NativeSocket {
  private socket?: BrowserSocket
  private callback?: (event: unknown, status: number) => void
  private readonly handlers = new Map<number, Handler>()

  create(ip: string, port: number) {
    this.close()
    this.socket = new BrowserSocket(ip, port, {
      opened: () => this.callback?.(this, CONNECTED),
      failed: () => this.callback?.(this, FAILED),
      // Noticed by whoever asks for it.
      lost() {},
      received: frame => this.receive(frame),
    })
  }

  setCallback(callback: (event: unknown, status: number) => void) {
    this.callback = callback
  }

  /** One handler a code: a second one replaces the first. */
  addSocketHandler(code: number, handler: Handler) {
    this.handlers.set(code, handler)
  }

  getMessageOut(code: number) {
    return startPacket(code)
  }

  send(message: ByteArray) {
    this.socket?.send(message)
  }

  isConnect() {
    return this.socket?.isOpen() ?? false
  }

  close() {
    this.socket?.close()
    this.socket = undefined
  }

  private receive(frame: Uint8Array) {
    const { socket } = this
    const isSound = readPackets(frame, (code, payload) => {
      // A handler may have closed the connection.
      if (this.socket !== socket) return
      const handler = this.handlers.get(code)
      if (handler) handler(payload)
      else console.log('未处理协议', code)
    })
    if (!isSound) console.log(`#broken packet in a frame of ${frame.length} bytes`)
  }
}
