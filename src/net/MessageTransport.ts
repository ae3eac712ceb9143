import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import type { ByteArray } from './ByteArray'
import type { Message } from './message'
import { PROBE, Requests } from './Requests'

/** Handles a packet. The position of `bytes` is at the start of the payload. */
export type PacketHandler = (bytes: ByteArray) => unknown

type ConnectionCallback = () => unknown

/** The connection to the game server. Each subclass uses another kind of socket. */
export abstract class MessageTransport {
  protected onConnected?: ConnectionCallback
  protected closeCallback?: ConnectionCallback
  protected onConnectFail?: ConnectionCallback
  protected callbackTarget: unknown
  /** See `setIsInSpecialPanel`. */
  protected inSpecialPanel = false
  readonly requests = new Requests(() => this.sendProbe())
  /** When the last message arrived, in milliseconds. */
  private lastMessageTime = 0

  abstract connect(ip: string, port: number): void

  /** Closes the connection without reporting it as lost. */
  abstract close(): void
  abstract isConnect(): boolean

  /** The IP address of a host name, or the name itself if the socket resolves names. */
  abstract chgHost2Ip(host: string): string

  /** Begins a message: returns a buffer to which the payload is written, or undefined while another message is open. */
  abstract getMessageOut(code: number): ByteArray | undefined
  abstract send(message: ByteArray | undefined): void

  /** Sets the handler of a message code, which replaces the code's previous handler. */
  abstract addSocketHandler(code: number, handler: PacketHandler, target?: unknown): void

  /** The number of scene nodes that the native application counts; 0 if it counts none. */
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

  /** Closes the connection and reports it as lost. For a server that does not answer any more. */
  giveUp() {
    const { closeCallback, callbackTarget } = this
    this.close()
    if (callbackTarget) closeCallback?.call(callbackTarget)
  }

  /** Milliseconds since the last message from the server. */
  getSilence() {
    return engine.now() - this.lastMessageTime
  }

  /** While this is set, a lost connection is not reported. */
  setIsInSpecialPanel(value: boolean) {
    this.inSpecialPanel = value
  }

  /** Writes and sends a message. `fill` writes the payload. */
  write(code: number, fill: (out: ByteArray) => void) {
    const message = this.getMessageOut(code)
    if (!message) return
    fill(message)
    this.send(message)
  }

  /** Sends a message with the given values for its declared fields. */
  post<T>(message: Message<T>, values: T) {
    this.write(message.code, out => message.write(out, values))
  }

  /** Sets the handler of a message. It gets the values of the declared fields. */
  hear<T>(message: Message<T>, handler: (values: T) => unknown, target?: unknown) {
    this.addSocketHandler(message.code, bytes => handler.call(target, readValues(message, bytes)))
  }

  /**
   * Updates the server clock first, since the handler may start timers by it. While the page is asleep, no game frame
   * updates the clock.
   */
  protected runHandler(code: number, payload: ByteArray, handler: PacketHandler | undefined) {
    gameData.serverTime.tick()
    try {
      handler?.(payload)
    } catch (error) {
      facade.doPrintError(error)
    }
    this.lastMessageTime = engine.now()
    if (code === PROBE) this.requests.finishOldest()
  }

  /** Sends a message without payload. */
  sendCode(code: number) {
    this.send(this.getMessageOut(code))
  }

  private sendProbe() {
    const message = this.isConnect() ? this.getMessageOut(PROBE) : undefined
    this.send(message)
    return message !== undefined
  }

  protected reportConnected() {
    this.lastMessageTime = engine.now()
    this.requests.finishAll()
    this.runConnectionCallback(this.onConnected)
  }

  protected runConnectionCallback(callback: ConnectionCallback | undefined) {
    if (this.callbackTarget) callback?.call(this.callbackTarget)
  }
}

/** An error names the message, because the server may have written other fields than the declaration has. */
function readValues<T>(message: Message<T>, bytes: ByteArray) {
  try {
    return message.read(bytes)
  } catch (error) {
    throw new Error(`Message ${message.code} lacks some of its declared fields: ${error}`, { cause: error })
  }
}
