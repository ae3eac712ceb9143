import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import type { ByteArray } from '../../src/net/ByteArray'
import { type Message, message } from '../../src/net/message'
import { endPacket, startPacket } from '../../src/net/packets'
import { i8, i16, i32, str } from '../../src/net/wire'
import type { Role } from './Role'
import { Hero } from './world/Hero'

const systemMessage = message(ProtocolCodes.SYS_MESS, { type: i16, code: i32, color: i8, text: str })
const NOTICE_TYPE = 1
const QUICK_TIP_TYPE = 3
/** A longer list is sent in several messages, since some lists have their length in a single byte. */
const MAX_ENTRIES_PER_MESSAGE = 100

/**
 * The buffer of the last message, reused for the next one: allocating one per receiver dominated the cost of a crowd.
 */
let spareBuffer: ByteArray | undefined

/** The part of a WebSocket that the server uses. */
export interface Socket {
  readonly readyState: number
  readonly OPEN: number
  send(bytes: Uint8Array): void
  close(): void
}

/** A connected client. `account` is set after the login, `role` after entering the game. */
export class Player {
  account = ''
  serverId = 0
  role?: Role
  /** The role's character on the map. */
  hero?: Hero

  constructor(private readonly socket: Socket) {}

  playRole(role: Role) {
    this.role = role
    // Always true: the check tells the compiler that the role is set.
    if (this.isPlaying()) this.hero = new Hero(role, this)
  }

  isPlaying(): this is ActivePlayer {
    return this.role !== undefined
  }

  send(code: number, fill?: (out: ByteArray) => void) {
    const message = startPacket(code, spareBuffer)
    spareBuffer = undefined
    fill?.(message)
    if (this.socket.readyState === this.socket.OPEN) this.socket.send(endPacket(message))
    spareBuffer = message
  }

  /** Sends a message that is declared with its fields. */
  post<T>(message: Message<T>, values: T) {
    this.send(message.code, out => message.write(out, values))
  }

  /** Sends a list of any length, in several messages if necessary. The client joins the parts. */
  postAll<K extends string, E>(message: Message<Record<K, E[]>>, list: K, entries: readonly E[]) {
    const values = { [list]: entries } as Record<K, E[]>
    if (
      entries.length < 2 ||
      (entries.length <= MAX_ENTRIES_PER_MESSAGE && fitsInOnePacket(message, values))
    ) {
      this.post(message, values)
      return
    }
    const middle = Math.ceil(entries.length / 2)
    this.postAll(message, list, entries.slice(0, middle))
    this.postAll(message, list, entries.slice(middle))
  }

  /** Shows a short text for a moment, such as the reason for a refusal. */
  tip(text: string) {
    this.post(systemMessage, { type: QUICK_TIP_TYPE, code: 0, color: 0, text })
  }

  /** Shows a text for some seconds at the top of the screen, and in the chat. */
  notify(text: string) {
    this.post(systemMessage, { type: NOTICE_TYPE, code: 0, color: 0, text })
  }

  close() {
    this.socket.close()
  }
}

/** A player who has entered the game. */
export interface ActivePlayer extends Player {
  role: Role
  hero: Hero
}

function fitsInOnePacket<T>(message: Message<T>, values: T) {
  try {
    message.write(startPacket(message.code, spareBuffer), values)
    return true
  } catch (error) {
    if (error instanceof RangeError) return false
    throw error
  }
}
