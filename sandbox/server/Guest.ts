import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import type { ByteArray } from '../../src/net/ByteArray'
import type { Message } from '../../src/net/message'
import { endPacket, readPackets, startPacket } from '../../src/net/packets'
import type { ActivePlayer } from './Player'
import type { Role } from './Role'
import type { World } from './World'

/**
 * A player for tests of the server's answers, without client and network: `ask` returns when the answer is there. Tests
 * that need a real connection use `TestClient`.
 */
export class Guest {
  readonly player: ActivePlayer
  /** All messages received, the oldest first. */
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
    this.player = player as ActivePlayer
  }

  /** Reports that the client has loaded the map. Then the server puts the player on it. */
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

  /** Removes and returns the messages of this kind received so far, the oldest first. */
  hear(code: number): ByteArray[]
  hear<T>(message: Message<T>): T[]
  hear<T>(what: number | Message<T>) {
    const message = typeof what === 'number' ? undefined : what
    const isWanted = ({ code }: { code: number }) => code === (message?.code ?? what)
    const found = this.heard.filter(isWanted).map(({ payload }) => payload)
    this.heard.splice(0, this.heard.length, ...this.heard.filter(heard => !isWanted(heard)))
    return message ? found.map(payload => message.read(payload)) : found
  }

  leave() {
    this.isOpen = false
    this.world.disconnect(this.player)
  }
}
