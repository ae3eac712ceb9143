import { assert } from '../core/assert'
import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { engine } from '../engine/engine'
import { BrowserSocket } from './BrowserSocket'
import type { ByteArray } from './ByteArray'
import { MessageTransport, type PacketHandler } from './MessageTransport'
import { readPackets, startPacket } from './packets'

/** Talks to the game server over a web socket; what arrives is handed out once a frame, in order. */
export class MessageManager extends MessageTransport {
  private socket?: BrowserSocket
  private readonly socketHandlers = new Map<number, PacketHandler>()
  /** The connection ended and nobody was told yet: what had arrived before goes first. */
  private isLost = false
  private receiveQueue: Uint8Array[] = []

  override setCallbacks(...callbacks: Parameters<MessageTransport['setCallbacks']>) {
    super.setCallbacks(...callbacks)
    assert(this.callbackTarget, 'MessageManager.setCallbacks: the target is missing')
    facade.ticker.addTick(this.tick, this)
  }

  /** The server keeps a session as long as its socket stands, so the old one goes before a new one comes. */
  connect(ip: string, port: number) {
    console.log('#connect', ip, port)
    this.dropSocket()
    try {
      this.socket = new BrowserSocket(ip, port, {
        opened: () => {
          console.log('socket open')
          this.reportConnected()
        },
        erred: () => console.log('socket error'),
        failed: () => {
          console.log('socket close', false, this.inSpecialPanel)
          this.report(this.onConnectFail)
        },
        lost: () => {
          console.log('socket close', true, this.inSpecialPanel)
          this.isLost = true
        },
        received: frame => this.received(frame),
      })
    } catch (error) {
      gameData.getAlert().show(AlertKind.ok, `#########socket 异常!${error}`)
      throw error
    }
  }

  /** Calls nobody back, now or later, until callbacks are set again. */
  close() {
    if (!this.socket) return
    this.callbackTarget = undefined
    this.dropSocket()
  }

  isConnect() {
    return this.socket?.isOpen() ?? false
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
    this.socket?.send(message)
    gameData.packageBUffIsUse = false
  }

  addSocketHandler(code: number, handler: PacketHandler, target?: unknown) {
    this.socketHandlers.set(code, target ? handler.bind(target) : handler)
  }

  private dropSocket() {
    this.socket?.close()
    this.socket = undefined
    this.isLost = false
    this.receiveQueue = []
  }

  /** A page that sleeps has no frames, and what waited for its next one would be old by then. */
  private received(frame: Uint8Array) {
    this.receiveQueue.push(frame)
    if (engine.isAsleep) this.handOut()
  }

  private tick() {
    // Whoever took the message in an earlier frame and never sent it has failed on the way.
    gameData.packageBUffIsUse = false
    if (this.receiveQueue.length > 0) this.handOut()
    if (!this.isLost) return
    this.isLost = false
    if (!this.inSpecialPanel) this.report(this.closeCallback)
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
    this.handOver(code, payload, handler)
  }
}
