import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import type { ByteArray } from '../../src/net/ByteArray'
import type { Message } from '../../src/net/message'
import { endPacket, readPackets, startPacket } from '../../src/net/packets'
import type { Playing } from './Player'
import type { Role } from './Role'
import type { World } from './World'

/**
 * Somebody in the game without a client and without a line: what he asks is answered before the call returns. For
 * tests of what the server says. Who needs a real line takes a `Bot`.
 */
export class Guest {
  readonly player: Playing
  /** All that he was told, the oldest first. */
  readonly heard: { code: number; payload: ByteArray }[] = []
  isOpen = true

  constructor(
    readonly world: World,
    readonly role: Role = world.addRole('客人', 301, `客人${world.nextId()}`, 1),
  ) {
    const player = world.connect({
      OPEN: 1,
      readyState: 1,
      close: () => this.leave(),
      send: frame => readPackets(frame, (code, payload) => this.heard.push({ code, payload })),
    })
    world.enter(player, role)
    this.player = player as Playing
  }

  /** He has read the map on which he is, and stands on it. */
  arrive() {
    this.ask(ProtocolCodes.MAP_ROUND_INFO)
  }

  ask(code: number, fill?: (out: ByteArray) => void) {
    const message = startPacket(code)
    fill?.(message)
    this.world.receive(this.player, endPacket(message))
  }

  post<T>(message: Message<T>, values: T) {
    this.ask(message.code, out => message.write(out, values))
  }

  /** What he was told under a code since he asked last, the oldest first. */
  hear(code: number): ByteArray[]
  hear<T>(message: Message<T>): T[]
  hear<T>(what: number | Message<T>) {
    const message = typeof what === 'number' ? undefined : what
    const isWanted = ({ code }: { code: number }) => code === (message?.code ?? what)
    const found = this.heard.filter(isWanted).map(({ payload }) => payload)
    this.heard.splice(0, this.heard.length, ...this.heard.filter(news => !isWanted(news)))
    return message ? found.map(payload => message.read(payload)) : found
  }

  leave() {
    this.isOpen = false
    this.world.disconnect(this.player)
  }
}
