import { facade, gameData } from '../core/roots'
import type { ByteArray } from './ByteArray'
import { MessageTransport, type PacketHandler } from './MessageTransport'

/** A socket provided by the native application in which the game runs. It splits the stream into packets itself. */
export interface NativeSocket {
  create(ip: string, port: number): void
  /** `status` is 1 when the connection is open, and any other number when it failed. */
  setCallback(callback: (event: unknown, status: number) => void): void
  addSocketHandler(code: number, handler: PacketHandler): void
  getMessageOut(code: number): ByteArray
  send(message: ByteArray): void
  isConnect(): boolean
  close(): void
  getNodeCount?(): number
  getIPWithHost?(host: string): string
}

const STATUS_CONNECTED = 1

/** The connection to the game server over the native application's socket. It polls for the loss of the connection. */
export class MessageManagerNative extends MessageTransport {
  /** The connection was opened, and its loss is not reported yet. */
  private wasOpened = false

  constructor(private readonly socket: NativeSocket) {
    super()
  }

  connect(ip: string, port: number) {
    facade.ticker.addTick(this.tick, this)
    console.log('#connectNative', ip, port)
    // Replacing a connection does not count as losing it.
    this.wasOpened = false
    this.socket.create(ip, port)
    this.socket.setCallback((_event, status) => {
      this.wasOpened = status === STATUS_CONNECTED
      if (this.wasOpened) this.reportConnected()
      else this.runConnectionCallback(this.onConnectFail)
    })
  }

  close() {
    this.wasOpened = false
    this.socket.close()
  }

  isConnect() {
    return this.socket.isConnect()
  }

  chgHost2Ip(host: string) {
    console.log('#chgHost2Ip', Boolean(this.socket), Boolean(this.socket.getIPWithHost))
    return this.socket.getIPWithHost?.(host) ?? host
  }

  override getNodeCount() {
    return this.socket.getNodeCount?.() ?? 0
  }

  getMessageOut(code: number) {
    return this.socket.getMessageOut(code)
  }

  send(message: ByteArray | undefined) {
    if (message) this.socket.send(message)
  }

  addSocketHandler(code: number, handler: PacketHandler, target?: unknown) {
    const handle = target ? handler.bind(target) : handler
    this.socket.addSocketHandler(code, bytes => {
      if (gameData.showProtocolNum && facade.useTry()) {
        console.log(`%%%%处理协议: ${code},${bytes.getLength()} %%%%%%%`)
      }
      this.runHandler(code, bytes, handle)
    })
  }

  private tick() {
    if (!this.wasOpened || this.inSpecialPanel || this.socket.isConnect()) return
    this.wasOpened = false
    this.runConnectionCallback(this.closeCallback)
  }
}
