import { assert } from '../core/assert'
import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { secured } from '../host/http'
import type { ByteArray } from './ByteArray'
import { MessageTransport, type PacketHandler } from './MessageTransport'
import { endPacket, readPackets, startPacket } from './packets'

/** Talks to the game server over a web socket; what arrives is handed out once a frame, in order. */
export class MessageManager extends MessageTransport {
  readonly reportsOwnClose = false
  private socket?: WebSocket
  private readonly socketHandlers = new Map<number, PacketHandler>()
  private connected = false
  /** The connection ended and nobody was told yet: what had arrived before goes first. */
  private lost = false
  private receiveQueue: Uint8Array[] = []

  override setCallbacks(...callbacks: Parameters<MessageTransport['setCallbacks']>) {
    super.setCallbacks(...callbacks)
    assert(this.callbackTarget, 'MessageManager.setCallbacks: the target is missing')
    facade.ticker.addTick(this.tick, this)
  }

  connect(ip: string, port: number) {
    console.log('#connect', ip, port)
    this.dropSocket()
    const socket = this.openSocket(ip, port)
    this.socket = socket
    socket.binaryType = 'arraybuffer'
    socket.onopen = () => this.opened()
    socket.onclose = () => this.closed()
    socket.onerror = () => this.failed()
    socket.onmessage = ({ data }: MessageEvent<unknown>) => {
      // The game speaks in bytes only; a text is none of its messages.
      if (data instanceof ArrayBuffer) this.receiveQueue.push(new Uint8Array(data))
    }
  }

  /** Calls nobody back, now or later, until callbacks are set again. */
  close() {
    if (!this.socket) return
    this.callbackTarget = undefined
    this.dropSocket()
  }

  isConnect() {
    return this.connected
  }

  chgHost2Ip(host: string) {
    return host
  }

  getMessageOut(code: number) {
    if (gameData.packageBUffIsUse) {
      console.log('ERROR:::协议容器正在使用###############')
      return undefined
    }
    gameData.packageBUffIsUse = true
    return startPacket(code, gameData.packageBuff)
  }

  send(message: ByteArray | undefined) {
    if (!message) return
    if (this.socket && this.connected) this.socket.send(endPacket(message))
    gameData.packageBUffIsUse = false
  }

  addSocketHandler(code: number, handler: PacketHandler, target?: unknown) {
    this.socketHandlers.set(code, target ? handler.bind(target) : handler)
  }

  private openSocket(ip: string, port: number) {
    try {
      return new WebSocket(secured(`ws://${ip}:${port}`))
    } catch (error) {
      gameData.getAlert().show(AlertKind.ok, `#########socket 异常!${error}`)
      throw error
    }
  }

  /** The server keeps a session as long as its socket stands, so the old one goes before a new one comes. */
  private dropSocket() {
    const socket = this.socket
    this.socket = undefined
    this.connected = false
    this.lost = false
    this.receiveQueue = []
    if (!socket) return
    socket.onopen = socket.onclose = socket.onmessage = null
    // A socket that is closed while it still connects ends in an error that nobody needs to hear.
    socket.onerror = () => {}
    socket.close()
  }

  private opened() {
    console.log('socket open')
    this.wasOpened = true
    this.connected = true
    this.report(this.onConnected)
  }

  private closed() {
    console.log('socket close', this.wasOpened, this.inSpecialPanel)
    this.connected = false
    this.lost = true
  }

  /** An open connection that breaks is closed right after, and is reported then: once, and as a loss. */
  private failed() {
    console.log('socket error')
    if (this.connected) return
    this.dropSocket()
    this.report(this.onConnectFail)
  }

  private tick() {
    // Whoever took the message in an earlier frame and never sent it has failed on the way.
    gameData.packageBUffIsUse = false
    if (this.receiveQueue.length > 0) this.handOut()
    if (!this.lost) return
    this.lost = false
    if (this.wasOpened && !this.inSpecialPanel) this.report(this.closeCallback)
  }

  private handOut() {
    const frames = this.receiveQueue
    this.receiveQueue = []
    const socket = this.socket
    for (const frame of frames) {
      const isSound = readPackets(frame, (code, payload) => {
        // A handler may close the connection; what came over it is then of no interest any more.
        if (this.socket === socket) this.handle(code, payload)
      })
      if (!isSound) console.log(`#broken packet in a frame of ${frame.length} bytes`)
    }
  }

  private handle(code: number, payload: ByteArray) {
    const handler = this.socketHandlers.get(code)
    if (!handler) console.log('未处理协议', code)
    try {
      handler?.(payload)
    } catch (error) {
      facade.doPrintError(error)
    }
    this.wasHandled(code)
  }
}
