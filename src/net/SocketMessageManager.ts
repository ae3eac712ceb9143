import { BrowserSocket } from './BrowserSocket'
import type { ByteArray } from './ByteArray'
import type { NativeSocket } from './MessageManagerNative'
import { readPackets, startPacket } from './packets'

type Handler = (payload: ByteArray) => void

const CONNECTED = 1
const FAILED = 0

/** The interface of the native application's socket, implemented with a web socket. */
export class SocketMessageManager implements NativeSocket {
  private socket?: BrowserSocket
  private callback?: (event: unknown, status: number) => void
  private readonly handlers = new Map<number, Handler>()

  create(ip: string, port: number) {
    this.close()
    this.socket = new BrowserSocket(ip, port, {
      onOpen: () => this.callback?.(this, CONNECTED),
      onFail: () => this.callback?.(this, FAILED),
      // The game notices a lost connection by polling `isConnect`.
      onLost() {},
      onFrame: frame => this.receive(frame),
    })
  }

  setCallback(callback: (event: unknown, status: number) => void) {
    this.callback = callback
  }

  /** Sets the handler of a message code, which replaces the code's previous handler. */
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
    const isValid = readPackets(frame, (code, payload) => {
      // A handler may close the connection. Its remaining packets are then skipped.
      if (this.socket !== socket) return
      const handler = this.handlers.get(code)
      if (handler) handler(payload)
      else console.log('未处理协议', code)
    })
    if (!isValid) console.log(`#broken packet in a frame of ${frame.length} bytes`)
  }
}
