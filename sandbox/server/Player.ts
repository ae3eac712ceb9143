import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import type { ByteArray } from '../../src/net/ByteArray'
import type { Message } from '../../src/net/message'
import { endPacket, startPacket } from '../../src/net/packets'
import type { Role } from './Role'
import { Hero } from './world/Hero'

const QUICK_TIP = 3
/** The count of some lists has one byte. */
const MOST_ENTRIES = 100

/** Room for the next message: in a crowd each is told to everybody, and new room for each took most of the time. */
let spare: ByteArray | undefined

/** What the world needs of a connection. */
export interface Socket {
  readonly readyState: number
  readonly OPEN: number
  send(bytes: Uint8Array): void
  close(): void
}

/** Somebody who is connected. The account is known after the login, the role once the game is entered. */
export class Player {
  account = ''
  serverId = 0
  role?: Role
  /** The role's figure in the world. */
  hero?: Hero

  constructor(private readonly socket: Socket) {}

  play(role: Role) {
    this.role = role
    if (this.isPlaying()) this.hero = new Hero(role, this)
  }

  isPlaying(): this is Playing {
    return this.role !== undefined
  }

  send(code: number, fill?: (out: ByteArray) => void) {
    const message = startPacket(code, spare)
    spare = undefined
    fill?.(message)
    if (this.socket.readyState === this.socket.OPEN) this.socket.send(endPacket(message))
    spare = message
  }

  /** A message that is declared with its fields. */
  post<T>(message: Message<T>, values: T) {
    this.send(message.code, out => message.write(out, values))
  }

  /** A list to which the client adds, however long it is: what finds no room comes with the next message. */
  postAll<K extends string, E>(message: Message<Record<K, E[]>>, list: K, entries: readonly E[]) {
    const values = { [list]: entries } as Record<K, E[]>
    if (entries.length < 2 || (entries.length <= MOST_ENTRIES && hasRoomFor(message, values))) {
      this.post(message, values)
      return
    }
    const middle = Math.ceil(entries.length / 2)
    this.postAll(message, list, entries.slice(0, middle))
    this.postAll(message, list, entries.slice(middle))
  }

  /** A few words that the player sees for a moment: why something was refused, for instance. */
  tip(text: string) {
    this.send(ProtocolCodes.SYS_MESS, out => {
      out.writeShort(QUICK_TIP)
      out.writeInt(0)
      out.writeByte(0)
      out.writeString(text)
    })
  }

  close() {
    this.socket.close()
  }
}

/** Somebody in the game. */
export interface Playing extends Player {
  role: Role
  hero: Hero
}

function hasRoomFor<T>(message: Message<T>, values: T) {
  try {
    message.write(startPacket(message.code), values)
    return true
  } catch (error) {
    if (error instanceof RangeError) return false
    throw error
  }
}
