import type { PropertyValue } from '../../src/data/PropertyValue'
import type { PayTemplateInfo } from '../../src/data/templates/PayTemplateList'
import type { ByteArray } from '../../src/net/ByteArray'
import type { Message } from '../../src/net/message'
import { readPackets } from '../../src/net/packets'
import { seededRandom } from '../seededRandom'
import { attempt } from './attempt'
import { Calendar, type Opening } from './Calendar'
import { type Clock, DAY } from './Clock'
import { features } from './features'
import { LoginData } from './LoginData'
import type { Mail } from './mails'
import { type ActivePlayer, Player, type Socket } from './Player'
import type { PlayerAction } from './playerActions'
import { Role } from './Role'
import { Signal } from './Signal'
import type { ItemUse } from './uses'
import type { Bot } from './world/Bot'
import { makeBots } from './world/bots'
import { addDrops } from './world/drops'
import { addFighting } from './world/fighting'
import { addGathering } from './world/gathering'
import type { Hero } from './world/Hero'
import { addTravel } from './world/travel'
import { addWalking } from './world/walking'
import type { Zone } from './world/Zone'
import { Zones } from './world/Zones'

export const UNANSWERED_ERROR = 'no feature answers it'
/** After a longer sleep of the machine all players are disconnected. The client reloads after the same time. */
const MAX_NAP_MS = 600_000
/** A longer delay than this means that the machine was asleep. */
const MAX_LAG_MS = 10_000

/** What players can do on every map. */
const mapFeatures = [addTravel, addWalking, addFighting, addDrops, addGathering]

type EnterCopy = (player: ActivePlayer, mission: number, copyId: number) => void
type RequestHandler = (player: Player, input: ByteArray) => void

/** The state that all players share. It is kept in memory only. */
export class World {
  // Declared first, since the fields below register answers as soon as they are created.
  private readonly answers = new Map<number, RequestHandler>()
  readonly players = new Set<Player>()
  readonly roles = new Map<number, Role>()
  /** When the server opened, in seconds: yesterday's midnight, unless a developer has changed it. */
  openTime = 0
  /** Creates new roles as old as the server, for developers who look at its later days. */
  areNewRolesBackdated = false
  /** A random number from 0 to 1. */
  readonly random: () => number
  readonly zones: Zones = new Zones(this)
  readonly loginData = new LoginData(this)
  readonly calendar: Calendar
  /** Characters that the server plays. Their roles are among `roles`. */
  readonly bots: readonly Bot[]
  /** Functions that list a role's properties besides those of level, equipment and titles. */
  readonly strengthSources: ((role: Role) => readonly PropertyValue[])[] = []
  /** Functions that list a role's temporary properties. They do not count for the immortal rank. */
  readonly temporaryStrengthSources: ((role: Role) => readonly PropertyValue[])[] = []
  /** The function that takes a player into a copy, by the copy's id. */
  readonly copyEntrances = new Map<number, EnterCopy>()
  readonly useHandlerByItem = new Map<number, (use: ItemUse) => void>()

  // ---- events

  /** The bots exist. No player has connected yet. */
  readonly botsCreated = new Signal()
  /** A player has entered the game and has received the login reply and the time. */
  readonly playerEntered = new Signal<[ActivePlayer]>()
  readonly playerLeft = new Signal<[ActivePlayer]>()
  /** A player is on a map and has received its surroundings. */
  readonly playerArrived = new Signal<[ActivePlayer, Zone]>()
  readonly levelledUp = new Signal<[ActivePlayer, formerLevel: number]>()
  /**
   * Name, level or VIP level has changed: lists that show the role are sent again. Combat power is left out, or the
   * lists would be reordered while players tap on them.
   */
  readonly nameOrLevelChanged = new Signal<[Role]>()
  /** Emitted before the role is deleted, so that it can be removed from all lists. */
  readonly roleDeleted = new Signal<[Role]>()
  /** Properties or combat power have changed. */
  readonly strengthChanged = new Signal<[ActivePlayer]>()
  /** What a player did, with which object, and how often. */
  readonly actionDone = new Signal<[ActivePlayer, action: PlayerAction, id: number, count: number]>()
  /** Emitted when all players have received the new time. At midnight `dayEnded` follows. */
  readonly hourBegan = new Signal()
  /** Midnight: totals of the day that is over are noted. `dayBegan` follows, and may use them. */
  readonly dayEnded = new Signal()
  /** Features mail what was not claimed yesterday, and reset their daily counters. */
  readonly dayBegan = new Signal()
  readonly eventStateChanged = new Signal<[Opening, state: 'near' | 'open' | 'over']>()
  /** A role has paid for a product, online or offline. Features add their own rewards. */
  readonly paid = new Signal<[Role, PayTemplateInfo]>()
  /** A player's club contribution has changed. The club feature sends the new value. */
  readonly contributionChanged = new Signal<[ActivePlayer]>()
  /** The test roles 云中鹤 and 听雪楼主 exist: each feature gives them what experienced players own. */
  readonly veteransCreated = new Signal<[veteran: Role, youngerVeteran: Role]>()
  readonly mailReceived = new Signal<[Role, Mail]>()

  private lastId = 1000

  /** Two worlds with the same seed have the same random numbers. */
  constructor(
    readonly clock: Clock,
    seed = 1,
  ) {
    this.random = seededRandom(seed)
    this.calendar = new Calendar(this)
    this.openTime = this.calendar.midnight() - DAY
    for (const addFeature of [...mapFeatures, ...features]) attempt(addFeature.name, () => addFeature(this))
    // Created last, since the features decide how strong a role is.
    this.bots = makeBots(this)
    this.botsCreated.emit()
  }

  /**
   * Registers the answer to a request of players who are in the game. The message is decoded before anything happens.
   */
  answer<T>(message: Message<T>, answer: (player: ActivePlayer, request: T) => void) {
    this.register(message.code, (player, input) => {
      const request = message.read(input)
      if (player.isPlaying()) answer(player, request)
    })
  }

  /** Like `answer`, for a request without fields. */
  answerCode(code: number, answer: (player: ActivePlayer) => void) {
    this.register(code, player => {
      if (player.isPlaying()) answer(player)
    })
  }

  /** Like `answer`, for messages without a declaration, and for clients that have not entered the game. */
  register(code: number, answer: RequestHandler) {
    if (this.answers.has(code)) throw new Error(`Two features answer the message ${code}`)
    this.answers.set(code, answer)
  }

  /** Registers what using an item does. */
  whenUsed(templateId: number, use: (use: ItemUse) => void) {
    if (this.useHandlerByItem.has(templateId)) throw new Error(`Two features use the item ${templateId}`)
    this.useHandlerByItem.set(templateId, use)
  }

  /** Registers what happens when a player asks to enter these copies. Missions count from 0. */
  whenEntering(copyIds: readonly number[], enter: EnterCopy) {
    for (const id of copyIds) {
      if (this.copyEntrances.has(id)) throw new Error(`Two features lead into the copy ${id}`)
      this.copyEntrances.set(id, enter)
    }
  }

  /** Returns a new id for a role, a mail or a club. */
  nextId() {
    return ++this.lastId
  }

  addRole(account: string, serverId: number, nick: string, career: number, level = 1) {
    const role = new Role(this, this.nextId(), account, serverId, nick, career, level)
    this.roles.set(role.id, role)
    return role
  }

  deleteRole(role: Role) {
    this.roleDeleted.emit(role)
    this.roles.delete(role.id)
  }

  /** All players who are in the game. */
  activePlayers() {
    return [...this.players].filter(player => player.isPlaying())
  }

  findPlayer(roleId: number) {
    return this.activePlayers().find(({ role }) => role.id === roleId)
  }

  /** The character of a role that is online, whether a player's or a bot's. */
  findHero(roleId: number): Hero | undefined {
    return this.findPlayer(roleId)?.hero ?? this.bots.find(({ id }) => id === roleId)
  }

  connect(socket: Socket) {
    const player = new Player(socket)
    this.players.add(player)
    return player
  }

  enter(player: Player, role: Role) {
    player.playRole(role)
    if (player.isPlaying()) this.playerEntered.emit(player)
  }

  disconnect(player: Player) {
    if (!this.players.delete(player) || !player.isPlaying()) return
    player.role.leftAt = this.clock.seconds
    this.playerLeft.emit(player)
  }

  /**
   * Advances the time by what has passed on the machine, unless its clock was set back. If the machine was asleep, the
   * time is skipped, and after a long sleep all players are disconnected. Otherwise the map would catch up at once
   * while the players cannot act, and its monsters would kill them.
   */
  passTime(milliseconds: number) {
    if (milliseconds > MAX_NAP_MS) {
      for (const player of [...this.players]) {
        player.close()
        this.disconnect(player)
      }
    } else if (milliseconds > MAX_LAG_MS) {
      return this.calendar.skipTo((this.clock.now + milliseconds) / 1000)
    }
    this.runTimers(this.clock.time + milliseconds)
  }

  /** Logs the errors of timers. Any of them would otherwise end the server, and all characters would be lost. */
  private runTimers(until: number) {
    let areDone = false
    while (!areDone) areDone = attempt('A timer', () => this.clock.advanceTo(until))
  }

  /** Handles the packets of a client. An invalid one affects only its own request. */
  receive(player: Player, frame: Uint8Array) {
    // Messages may arrive after a connection has ended. The same role may already play on another one.
    if (!this.players.has(player)) return
    const isValid = readPackets(frame, (code, input) => {
      try {
        const answer = this.answers.get(code)
        if (!answer) throw new Error(UNANSWERED_ERROR)
        answer(player, input)
      } catch (error) {
        // Only invalid messages throw a RangeError.
        if (error instanceof RangeError) console.warn(`Message ${code} was refused: ${error.message}`)
        else console.error(`Message ${code} failed:`, error)
      }
    })
    if (!isValid) player.close()
  }
}
