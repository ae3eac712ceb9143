import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import type { ByteArray } from './ByteArray'
import type { Message } from './message'
import { QUESTION, Requests } from './Requests'

/** Reads one packet; the bytes stand at the first one of its payload. */
export type PacketHandler = (bytes: ByteArray) => unknown

type ConnectionCallback = () => unknown

/** What the game asks of its connection to the game server, whichever socket carries it. */
export abstract class MessageTransport {
  protected onConnected?: ConnectionCallback
  protected closeCallback?: ConnectionCallback
  protected onConnectFail?: ConnectionCallback
  protected callbackTarget: unknown
  protected inSpecialPanel = false
  readonly requests = new Requests(() => this.ask())
  /** When the server was heard last. */
  private heardAt = 0

  abstract connect(ip: string, port: number): void

  /** Tells nobody. */
  abstract close(): void
  abstract isConnect(): boolean

  /** The address to connect to for a host name. */
  abstract chgHost2Ip(host: string): string

  /** A message with its code written, ready for the payload, or nothing while another one is being written. */
  abstract getMessageOut(code: number): ByteArray | undefined
  abstract send(message: ByteArray | undefined): void

  /** One handler a code: a second one replaces the first. */
  abstract addSocketHandler(code: number, handler: PacketHandler, target?: unknown): void

  /** How many nodes the application counts, if it does. */
  getNodeCount() {
    return 0
  }

  setCallbacks(
    onConnected: ConnectionCallback,
    closeCallback: ConnectionCallback,
    onConnectFail: ConnectionCallback,
    target: unknown,
  ) {
    this.onConnected = onConnected
    this.closeCallback = closeCallback
    this.onConnectFail = onConnectFail
    this.callbackTarget = target
  }

  /** The server answers no more: its connection ends as if it had been lost. */
  giveUp() {
    const { closeCallback, callbackTarget } = this
    this.close()
    if (callbackTarget) closeCallback?.call(callbackTarget)
  }

  /** How long the server has said nothing, in milliseconds. */
  getSilence() {
    return engine.now() - this.heardAt
  }

  /** While a special panel is open, a lost connection is not reported. */
  setIsInSpecialPanel(value: boolean) {
    this.inSpecialPanel = value
  }

  /** Writes and sends a request in one go, so that none is left half written. */
  write(code: number, fill: (out: ByteArray) => void) {
    const message = this.getMessageOut(code)
    if (!message) return
    fill(message)
    this.send(message)
  }

  /** Sends a message that is declared with its fields. */
  post<T>(message: Message<T>, values: T) {
    this.write(message.code, out => message.write(out, values))
  }

  /** The handler gets the message when it was read whole. */
  hear<T>(message: Message<T>, handler: (values: T) => unknown, target?: unknown) {
    this.addSocketHandler(message.code, bytes => handler.call(target, message.read(bytes)))
  }

  /** A page that slept has no frames that move the clock, and what is told now begins now. */
  protected handOver(code: number, payload: ByteArray, handler: PacketHandler | undefined) {
    gameData.serverTime.tick()
    try {
      handler?.(payload)
    } catch (error) {
      facade.doPrintError(error)
    }
    this.heardAt = engine.now()
    if (code === QUESTION) this.requests.answered()
  }

  /** A message without payload. */
  sendCode(code: number) {
    this.send(this.getMessageOut(code))
  }

  private ask() {
    const message = this.isConnect() ? this.getMessageOut(QUESTION) : undefined
    this.send(message)
    return message !== undefined
  }

  protected reportConnected() {
    this.heardAt = engine.now()
    this.requests.clear()
    this.report(this.onConnected)
  }

  protected report(callback: ConnectionCallback | undefined) {
    if (this.callbackTarget) callback?.call(this.callbackTarget)
  }
}
