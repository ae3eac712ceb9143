import type { ByteArray } from '../../src/net/ByteArray'
import type { Message } from '../../src/net/message'
import { readPackets } from '../../src/net/packets'
import { dice } from '../art/paint'
import type { Clock } from './Clock'
import { features } from './features'
import { Player, type Socket } from './Player'
import type { Role } from './Role'
import { Zones } from './world/Zones'

type Answer = (player: Player, input: ByteArray) => void
type PlayerCallback = (player: Player) => void

/** Everything that the players share. It lives as long as its process. */
export class World {
  readonly players = new Set<Player>()
  readonly roles = new Map<number, Role>()
  readonly openTime: number
  /** From 0 to 1. */
  readonly chance: () => number
  readonly zones = new Zones(this)
  private lastRoleId = 1000
  private readonly answers = new Map<number, Answer>()
  private readonly onEnter: PlayerCallback[] = []
  private readonly onLeave: PlayerCallback[] = []

  /** The same seed brings the same chances. */
  constructor(
    readonly clock: Clock,
    seed = 1,
  ) {
    this.chance = dice(seed)
    this.openTime = clock.seconds
    for (const addFeature of features) addFeature(this)
  }

  /** One feature answers a message code. */
  register(code: number, answer: Answer) {
    if (this.answers.has(code)) throw new Error(`Two features answer the message ${code}`)
    this.answers.set(code, answer)
  }

  /** The same for a message that is declared with its fields; nothing happens before it was read whole. */
  answer<T>(message: Message<T>, answer: (player: Player, request: T) => void) {
    this.register(message.code, (player, input) => answer(player, message.read(input)))
  }

  /** Called for everybody who enters the game with a role, after the login reply. */
  whenEntered(callback: PlayerCallback) {
    this.onEnter.push(callback)
  }

  /** Called for everybody who had entered and is gone. */
  whenLeft(callback: PlayerCallback) {
    this.onLeave.push(callback)
  }

  nextRoleId() {
    return ++this.lastRoleId
  }

  /** Everybody who plays a role at this moment. */
  playing() {
    return [...this.players].filter(player => player.role)
  }

  findPlayer(roleId: number) {
    return this.playing().find(player => player.role?.id === roleId)
  }

  connect(socket: Socket) {
    const player = new Player(socket)
    this.players.add(player)
    return player
  }

  enter(player: Player, role: Role) {
    player.role = role
    for (const callback of this.onEnter) callback(player)
  }

  disconnect(player: Player) {
    if (!this.players.delete(player) || !player.role) return
    for (const callback of this.onLeave) callback(player)
  }

  /** Whatever a client sends: it can spoil its own request, and nothing else. */
  receive(player: Player, frame: Uint8Array) {
    const isSound = readPackets(frame, (code, input) => {
      try {
        this.answers.get(code)?.(player, input)
      } catch (error) {
        console.warn(`Message ${code} of "${player.account}" was refused: ${error}`)
      }
    })
    if (!isSound) player.close()
  }
}
