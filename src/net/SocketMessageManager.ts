import { secured } from '../host/http'
import type { ByteArray } from './ByteArray'
import { endPacket, readPackets, startPacket } from './packets'

type Handler = (payload: ByteArray) => void
type StatusCallback = (event: Event, status: number) => void

const CONNECTED = 1
const FAILED = 0

/** The application's own connection to the game server: it frames, splits and hands out the packets by itself. */
export class SocketMessageManager {
  private socket?: WebSocket
  private callback?: StatusCallback
  private readonly handlers = new Map<number, Handler>()

  create(ip: string, port: number) {
    this.close()
    const socket = new WebSocket(secured(`ws://${ip}:${port}`))
    this.socket = socket
    socket.binaryType = 'arraybuffer'
    socket.onopen = event => {
      // A connection that breaks later on is noticed by whoever asks for it.
      socket.onerror = () => {}
      this.callback?.(event, CONNECTED)
    }
    socket.onerror = event => this.callback?.(event, FAILED)
    socket.onmessage = ({ data }: MessageEvent<unknown>) => {
      if (data instanceof ArrayBuffer) this.receive(data)
    }
  }

  setCallback(callback: StatusCallback) {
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
    if (this.isConnect()) this.socket!.send(endPacket(message))
  }

  isConnect() {
    return this.socket?.readyState === WebSocket.OPEN
  }

  close() {
    const socket = this.socket
    this.socket = undefined
    if (!socket) return
    socket.onopen = socket.onmessage = null
    // A socket that is closed while it still connects ends in an error that nobody needs to hear.
    socket.onerror = () => {}
    socket.close()
  }

  private receive(data: ArrayBuffer) {
    const { socket } = this
    const sound = readPackets(new Uint8Array(data), (code, payload) => {
      // A handler may have closed the connection.
      if (this.socket !== socket) return
      const handler = this.handlers.get(code)
      if (handler) handler(payload)
      else console.log('未处理协议', code)
    })
    if (!sound) console.log(`#broken packet in a frame of ${data.byteLength} bytes`)
  }
}
