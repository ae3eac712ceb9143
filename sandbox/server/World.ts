import type { PropertyValue } from '../../src/data/PropertyValue'
import type { PayTemplateInfo } from '../../src/data/templates/PayTemplateList'
import type { ByteArray } from '../../src/net/ByteArray'
import type { Message } from '../../src/net/message'
import { readPackets } from '../../src/net/packets'
import { dice } from '../dice'
import { attempt } from './attempt'
import { Calendar, type Opening } from './Calendar'
import type { Clock } from './Clock'
import type { Deed } from './deeds'
import { features } from './features'
import type { Letter } from './letters'
import { OwnData } from './OwnData'
import { Player, type Playing, type Socket } from './Player'
import { Role } from './Role'
import { Signal } from './Signal'
import type { Use } from './uses'
import { addDrops } from './world/drops'
import { addFighting } from './world/fighting'
import { addGathering } from './world/gathering'
import type { Hero } from './world/Hero'
import { addTravel } from './world/travel'
import type { Wayfarer } from './world/Wayfarer'
import { addWalking } from './world/walking'
import { makeWayfarers } from './world/wayfarers'
import type { Zone } from './world/Zone'
import { Zones } from './world/Zones'

const DAY = 86400
export const UNANSWERED = 'no feature answers it'
/** In milliseconds. A machine that was still for longer has slept; a page that slept so long begins anew, too. */
const SLEEP = 600_000
/** So long nobody waits for a machine that is awake. */
const NAP = 10_000

/** What holds on every map. */
const basics = [addTravel, addWalking, addFighting, addDrops, addGathering]

type EnterCopy = (player: Playing, mission: number, copyId: number) => void
type Answer = (player: Player, input: ByteArray) => void

/** Everything that the players share. It lives as long as its process. */
export class World {
  // First, since the others register with it.
  private readonly answers = new Map<number, Answer>()
  readonly players = new Set<Player>()
  readonly roles = new Map<number, Role>()
  /** In seconds; yesterday's midnight at first. */
  openTime = 0
  /** Whoever is made is as old as the server, for developers who look at its later days. */
  areRolesOld = false
  /** From 0 to 1. */
  readonly chance: () => number
  readonly zones: Zones = new Zones(this)
  readonly ownData = new OwnData(this)
  readonly calendar: Calendar
  /** Two dozen who play without a client: their roles stand among all others. */
  readonly wayfarers: readonly Wayfarer[]
  /** What makes a role stronger besides level, equipment and titles. */
  readonly strengths: ((role: Role) => readonly PropertyValue[])[] = []
  /** The same, for as long as he is somewhere: it raises nobody's immortal rank. */
  readonly loans: ((role: Role) => readonly PropertyValue[])[] = []
  /** Who leads into each copy. */
  readonly copies = new Map<number, EnterCopy>()
  readonly uses = new Map<number, (use: Use) => void>()

  // ---- what happens

  /** The wayfarers are there; nobody else is yet. */
  readonly peopled = new Signal()
  /** Somebody is in the game, after the login reply and the time. */
  readonly entered = new Signal<[Playing]>()
  readonly left = new Signal<[Playing]>()
  /** He stands on a map and knows what is around him. */
  readonly arrived = new Signal<[Playing, Zone]>()
  readonly risen = new Signal<[Playing, formerLevel: number]>()
  /** Or his VIP level: who has him in a list reads him anew. Not when he grows stronger: lists would move under their fingers. */
  readonly nameOrLevelChanged = new Signal<[Role]>()
  /** For good, and right before it: he leaves all lists. */
  readonly roleDeleted = new Signal<[Role]>()
  /** What he can do and bear has changed. */
  readonly stronger = new Signal<[Playing]>()
  /** What he did, with what, and how often. */
  readonly done = new Signal<[Playing, deed: Deed, id: number, count: number]>()
  /** All players know the time by then; a new day comes after its first hour. */
  readonly hour = new Signal()
  readonly day = new Signal()
  readonly eventTurned = new Signal<[Opening, state: 'near' | 'open' | 'over']>()
  /** Somebody paid for one of the rows, in the game or not. What it brings besides is each feature's. */
  readonly paid = new Signal<[Role, PayTemplateInfo]>()
  /** What the club tells him. */
  readonly contributionChanged = new Signal<[Playing]>()
  /** 云中鹤 and 听雪楼主 get what old players have. */
  readonly spoilt = new Signal<[crane: Role, listener: Role]>()
  readonly letterCame = new Signal<[Role, Letter]>()

  private lastId = 1000

  /** The same seed brings the same chances. */
  constructor(
    readonly clock: Clock,
    seed = 1,
  ) {
    this.chance = dice(seed)
    this.calendar = new Calendar(this)
    this.openTime = this.calendar.midnight() - DAY
    for (const addFeature of [...basics, ...features]) attempt(addFeature.name, () => addFeature(this))
    // As strong as the features make them.
    this.wayfarers = makeWayfarers(this)
    this.peopled.tell()
  }

  /** What somebody in the game asks; nothing happens before it was read whole. */
  answer<T>(message: Message<T>, answer: (player: Playing, request: T) => void) {
    this.register(message.code, (player, input) => {
      const request = message.read(input)
      if (player.isPlaying()) answer(player, request)
    })
  }

  /** The same for a message that has no declaration, also from those who have not entered yet. */
  register(code: number, answer: Answer) {
    if (this.answers.has(code)) throw new Error(`Two features answer the message ${code}`)
    this.answers.set(code, answer)
  }

  /** What using a thing does. */
  whenUsed(templateId: number, use: (use: Use) => void) {
    if (this.uses.has(templateId)) throw new Error(`Two features use the item ${templateId}`)
    this.uses.set(templateId, use)
  }

  /** What the request for a copy does; its mission counts from 0. */
  whenEntering(copyIds: readonly number[], enter: EnterCopy) {
    for (const id of copyIds) {
      if (this.copies.has(id)) throw new Error(`Two features lead into the copy ${id}`)
      this.copies.set(id, enter)
    }
  }

  /** For whatever needs one of its own: a role, a letter, a club. */
  nextId() {
    return ++this.lastId
  }

  addRole(account: string, serverId: number, nick: string, career: number, level = 1) {
    const role = new Role(this, this.nextId(), account, serverId, nick, career, level)
    this.roles.set(role.id, role)
    return role
  }

  deleteRole(role: Role) {
    this.roleDeleted.tell(role)
    this.roles.delete(role.id)
  }

  /** Everybody who plays a role at this moment. */
  playing() {
    return [...this.players].filter(player => player.isPlaying())
  }

  findPlayer(roleId: number) {
    return this.playing().find(({ role }) => role.id === roleId)
  }

  /** Of who is there: a player in the game, or a wayfarer. */
  findHero(roleId: number): Hero | undefined {
    return this.findPlayer(roleId)?.hero ?? this.wayfarers.find(({ id }) => id === roleId)
  }

  connect(socket: Socket) {
    const player = new Player(socket)
    this.players.add(player)
    return player
  }

  enter(player: Player, role: Role) {
    player.play(role)
    if (player.isPlaying()) this.entered.tell(player)
  }

  disconnect(player: Player) {
    if (!this.players.delete(player) || !player.isPlaying()) return
    player.role.leftAt = this.clock.seconds
    this.left.tell(player)
  }

  /**
   * So many milliseconds have passed on its machine; a clock that is put back moves nothing. Who played when it fell
   * asleep left then, or goes on as he was after a nap: otherwise his map would live through all of it at once, while
   * nobody is answered, and its monsters would kill him.
   */
  pass(milliseconds: number) {
    if (milliseconds > SLEEP) {
      for (const player of [...this.players]) {
        player.close()
        this.disconnect(player)
      }
    } else if (milliseconds > NAP) {
      return this.calendar.skipTo((this.clock.now + milliseconds) / 1000)
    }
    this.clock.advanceTo(this.clock.time + milliseconds)
  }

  /** Whatever a client sends: it can spoil its own request, and nothing else. */
  receive(player: Player, frame: Uint8Array) {
    // What a line still brings after its end is not done: the same role may play on another one.
    if (!this.players.has(player)) return
    const isSound = readPackets(frame, (code, input) => {
      try {
        const answer = this.answers.get(code)
        if (!answer) throw new Error(UNANSWERED)
        answer(player, input)
      } catch (error) {
        // Only what is wrong with the message itself throws so.
        if (error instanceof RangeError) console.warn(`Message ${code} was refused: ${error.message}`)
        else console.error(`Message ${code} failed:`, error)
      }
    })
    if (!isSound) player.close()
  }
}
