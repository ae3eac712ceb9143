import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { kingsResultReply, WarOfKingsResult } from '../../../src/features/copy/copyResults'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { buffStates } from '../../content/ids'
import { arenaPlaces } from '../../content/places'
import { lastRun, noteRun } from '../eventRuns'
import { deliver } from '../goods'
import type { Gift } from '../Inventory'
import { keep } from '../keep'
import { announce } from '../notices'
import type { Playing } from '../Player'
import { honoured } from '../privileges'
import type { Role } from '../Role'
import type { World } from '../World'
import { Hero } from '../world/Hero'
import { Place } from '../world/Place'
import { findPeers } from '../world/wayfarers'
import { findCopy } from './copies/CopyBook'
import { isOpen, makeSearch, refuseEvent } from './events/addEvent'
import { sendPlaceAward } from './events/EventPlace'

const COPY = copies.WANGZHE_COPYID
const AWARDS = 25
/** Each sees the other from the beginning. */
const { x, y } = arenaPlaces.middle
const CORNERS = [
  { x: x - 220, y },
  { x: x + 220, y },
] as const
/** In seconds: for a slow phone to show the arena, until the first blow, for the fight, and for who comes late. */
const [LOADING, OPENING, FIGHT, PATIENCE] = [8, 5, 180, 60]
/** Time to see who fell, in milliseconds. */
const FAREWELL = 2500
/** A wayfarer strikes as often as he can. */
const RIVAL_STRENGTH = 0.65
const POINTS = { won: 3, lost: 1 }
const PAID_FIGHTS = 30
const FAMOUS_STREAK = 3

/** How somebody stands in the present run, and the result that he still has to read. */
const standingOf = keep((_role: Role) => ({
  score: 0,
  streak: 0,
  fights: 0,
  result: null as WarOfKingsResult | null,
}))

const placeLettersOf = keep((_world: World) => ({ areDue: false }))

/** One against one, as often as somebody likes. */
export default function addKings(world: World) {
  const { zones } = world
  const lead = (player: Playing) => {
    const { hero } = player
    const other = search.takeAnother()?.hero
    const [wayfarer] = findPeers(hero)
    if (other) new Duel(hero, other)
    else if (wayfarer) {
      wayfarer.matchWith(hero, RIVAL_STRENGTH)
      new Duel(hero, wayfarer)
    } else search.join(player)
  }
  const search = makeSearch(world, COPY, lead)
  zones.register(ProtocolCodes.WAR_OF_KINGS_MATCH, (_hero, { copyId }, _input, player) => {
    if (copyId > 0 || !isOpen(world, COPY)) refuseEvent(player)
    else search.join(player)
  })
  world.register(ProtocolCodes.WAR_OF_KINGS_QUIT_MATCH, player => {
    if (player.isPlaying()) search.leave(player)
  })
  zones.register(ProtocolCodes.WAR_OF_KINGS_GET_LIANZHAN, (hero, zone, _input, player) => {
    if (zone instanceof Duel) zone.countIn(hero)
    player.send(ProtocolCodes.LIANZHAN, out => out.writeShort(standingOf(player.role).streak))
  })
  // Who fled by logging out has read enough.
  world.entered.follow(({ role }) => {
    standingOf(role).result = null
  })
  world.arrived.follow((player, { copyId }) => {
    const standing = standingOf(player.role)
    if (copyId > 0 || !standing.result) return
    player.post(kingsResultReply, { result: standing.result })
    standing.result = null
  })
  world.eventTurned.follow(({ row }, state) => {
    if (row.templateId !== TimedEvent.kings) return
    if (state === 'open') begin(world)
    if (state !== 'over') return
    placeLettersOf(world).areDue = true
    reward(world)
  })
}

/** Wayfarers have fought each other already. */
function begin(world: World) {
  for (const role of world.roles.values()) Object.assign(standingOf(role), { score: 0, streak: 0, fights: 0 })
  for (const { role, score, streak = 0 } of lastRun(world, COPY)) {
    if (!role.account) Object.assign(standingOf(role), { score, streak, fights: 1 })
  }
  noteStandings(world)
}

function noteStandings(world: World) {
  const fighters = [...world.roles.values()]
    .map(role => ({ role, ...standingOf(role) }))
    .filter(({ fights }) => fights > 0)
    .sort((one, other) => other.score - one.score || other.role.self.combat - one.role.self.combat)
  const places = fighters.map(({ role, score, streak }, i) => ({ role, score, streak, place: i + 1 }))
  noteRun(world, COPY, places)
}

/** Those who still fight when the hour is over are waited for. */
function reward(world: World) {
  const letters = placeLettersOf(world)
  const isFought = [...world.zones.places].some(place => place instanceof Duel && !place.isDecided)
  if (!letters.areDue || isFought) return
  letters.areDue = false
  for (const { role, place } of lastRun(world, COPY)) {
    if (role.account) sendPlaceAward(role, AWARDS, place, '王者之战')
  }
}

/** Two who may hurt each other once both are there, until one has fallen or gone, or time is up. */
class Duel extends Place {
  /** Those who see the arena, and count down to the first blow. */
  private readonly counting = new Set<Hero>()
  private isOpening = false
  private hasBegun = false
  private winner: Hero | null = null

  constructor(
    private readonly one: Hero,
    private readonly other: Hero,
  ) {
    super(one.role.world, {
      copyId: COPY,
      missionId: findCopy(COPY).missions[0]!.id,
      mapId: eventMaps.kings.id,
      arrival: CORNERS[0],
      seconds: PATIENCE + LOADING + FIGHT,
    })
    this.fell.follow(fallen => fallen instanceof Hero && this.decide(this.rivalOf(fallen)))
    this.gone.follow(hero => this.decide(this.rivalOf(hero)))
    one.hp = one.maxHp
    other.hp = other.maxHp
    this.admit(one)
    this.admit(other, { at: CORNERS[1] })
  }

  override enter(hero: Hero) {
    super.enter(hero)
    const { clock } = this.world
    if (this.heroes.size < 2) {
      clock.after(PATIENCE * 1000, () => this.heroes.size < 2 && this.decide(hero))
      return
    }
    clock.after(LOADING * 1000, () => this.open())
  }

  /** The last of them opens the duel: nobody is struck who still reads the map. */
  countIn(hero: Hero) {
    this.counting.add(hero)
    const areAllIn = [...this.heroes].every(each => !each.player || this.counting.has(each))
    if (this.heroes.size === 2 && areAllIn) this.open()
  }

  private open() {
    if (this.isOpening || this.winner) return
    this.isOpening = true
    const { clock } = this.world
    for (const each of this.heroes) each.suffer(buffStates.shielded, OPENING, clock.now, each)
    clock.after(OPENING * 1000, () => {
      this.hasBegun = true
    })
    clock.after(FIGHT * 1000, () => this.close())
  }

  override isFoe(hero: Hero, other: Hero) {
    return this.hasBegun && !this.winner && super.isFoe(hero, other)
  }

  /** Whoever has more of his life left has won. */
  override close() {
    const share = ({ hp, maxHp }: Hero) => hp / maxHp
    this.decide(share(this.other) > share(this.one) ? this.other : this.one)
    super.close()
  }

  get isDecided() {
    return this.winner !== null
  }

  private rivalOf(hero: Hero) {
    return hero === this.one ? this.other : this.one
  }

  private decide(winner: Hero) {
    if (this.winner) return
    this.winner = winner
    this.note(winner, true)
    this.note(this.rivalOf(winner), false)
    noteStandings(this.world)
    reward(this.world)
    this.world.clock.after(FAREWELL, () => this.close())
  }

  private note({ role, player }: Hero, isWon: boolean) {
    const standing = standingOf(role)
    standing.fights++
    standing.score += isWon ? POINTS.won : POINTS.lost
    standing.streak = isWon ? standing.streak + 1 : 0
    if (standing.streak >= FAMOUS_STREAK) {
      announce(this.world.playing(), 104, [standing.streak, role.self.nick])
    }
    if (!player) return
    const [awards = []] = findCopy(COPY).missions[0]!.awards
    const share = isWon ? 1 : 0.5
    const gifts = honoured(role, awards).map(([id, count]): Gift => [id!, Math.ceil(count! * share)])
    const gains = standing.fights > PAID_FIGHTS ? [] : gifts
    deliver(role, gains, { title: '王者之战奖励', text: '未能当场领取的奖励随信附上。' })
    standing.result = filled(WarOfKingsResult, {
      isWon,
      score: standing.score,
      gains: gains.map(([templateId, count]) => ({ templateId, count })),
    })
  }
}
