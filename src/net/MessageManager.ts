import { assert } from '../core/assert'
import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { engine } from '../engine/engine'
import { BrowserSocket, type SocketListener } from './BrowserSocket'
import type { ByteArray } from './ByteArray'
import { MessageTransport, type PacketHandler } from './MessageTransport'
import { readPackets, startPacket } from './packets'

/** The connection to the game server over a web socket. Received messages are handled once per game frame, in order. */
export class MessageManager extends MessageTransport {
  private socket?: BrowserSocket
  private readonly socketHandlers = new Map<number, PacketHandler>()
  /** The connection is lost. This is reported in the next game frame, after the messages that arrived before. */
  private hasUnreportedLoss = false
  /** Web socket frames, each with one or more packets. */
  private receiveQueue: Uint8Array[] = []

  private readonly socketListener: SocketListener = {
    onOpen: () => {
      console.log('socket open')
      this.reportConnected()
    },
    onError: () => console.log('socket error'),
    onFail: () => {
      console.log('socket close', false, this.inSpecialPanel)
      this.runConnectionCallback(this.onConnectFail)
    },
    onLost: () => {
      console.log('socket close', true, this.inSpecialPanel)
      this.hasUnreportedLoss = true
    },
    onFrame: frame => this.receive(frame),
  }

  override setCallbacks(...callbacks: Parameters<MessageTransport['setCallbacks']>) {
    super.setCallbacks(...callbacks)
    assert(this.callbackTarget, 'MessageManager.setCallbacks: the target is missing')
    facade.ticker.addTick(this.tick, this)
  }

  /** Closes the old socket first, because the server keeps its session for as long as the socket is open. */
  connect(ip: string, port: number) {
    console.log('#connect', ip, port)
    this.dropSocket()
    try {
      this.socket = new BrowserSocket(ip, port, this.socketListener)
    } catch (error) {
      gameData.getAlert().show(AlertKind.ok, `#########socket 异常!${error}`)
      throw error
    }
  }

  /** Also drops the callbacks: a later connection needs `setCallbacks` again. */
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
    this.hasUnreportedLoss = false
    this.receiveQueue = []
  }

  /** While the page is asleep no game frames run, so messages are handled as soon as they arrive. */
  private receive(frame: Uint8Array) {
    this.receiveQueue.push(frame)
    if (engine.isAsleep) this.handleReceivedFrames()
  }

  private tick() {
    // A message that was begun in an earlier frame and never sent is abandoned, which frees the shared buffer.
    gameData.packageBUffIsUse = false
    if (this.receiveQueue.length > 0) this.handleReceivedFrames()
    if (!this.hasUnreportedLoss) return
    this.hasUnreportedLoss = false
    if (!this.inSpecialPanel) this.runConnectionCallback(this.closeCallback)
  }

  private handleReceivedFrames() {
    const frames = this.receiveQueue
    this.receiveQueue = []
    const socket = this.socket
    for (const frame of frames) {
      const isValid = readPackets(frame, (code, payload) => {
        // A handler may close the connection. Its remaining packets are then skipped.
        if (this.socket === socket) this.handle(code, payload)
      })
      if (!isValid) console.log(`#broken packet in a frame of ${frame.length} bytes`)
    }
  }

  private handle(code: number, payload: ByteArray) {
    const handler = this.socketHandlers.get(code)
    if (!handler) console.log('未处理协议', code)
    this.runHandler(code, payload, handler)
  }
}
