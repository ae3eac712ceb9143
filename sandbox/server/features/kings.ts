import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { kingsResultReply, WarOfKingsResult } from '../../../src/features/copy/copyResults'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { buffStates } from '../../content/ids'
import { arenaPlaces } from '../../content/places'
import { lastRun, saveRun } from '../eventRuns'
import { deliver } from '../goods'
import type { Gift } from '../Inventory'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import { withHonourBonus } from '../privileges'
import type { Role } from '../Role'
import type { World } from '../World'
import { findBotsByLevel } from '../world/bots'
import { CopyInstance } from '../world/CopyInstance'
import { Hero } from '../world/Hero'
import { findCopy } from './copies/CopyBook'
import { isOpen, makeMatchQueue, refuseEvent } from './events/addEvent'
import { sendPlaceAward } from './events/EventInstance'

const STREAK_NOTICE = 104
const COPY = copies.WANGZHE_COPYID
const AWARD_TYPE = 25
/** The opponents start within sight of each other. */
const { x, y } = arenaPlaces.middle
const START_PLACES = [
  { x: x - 220, y },
  { x: x + 220, y },
] as const
/** For a slow phone to load the arena, in seconds. */
const LOADING_TIME = 8
/** Before the first blow, in seconds. */
const COUNTDOWN = 5
/** In seconds. */
const FIGHT_TIME = 180
/** For an opponent who comes late, in seconds. */
const WAITING_TIME = 60
/** Time to see the loser fall, in milliseconds. */
const END_DELAY = 2500
/** A bot strikes as often as it can, so it has only a part of the player's strength. */
const BOT_STRENGTH = 0.65
const POINTS = { won: 3, lost: 1 }
const PAID_FIGHTS = 30
const FAMOUS_STREAK = 3

/** A role's score in the present run, and the result that its player has not seen yet. */
const standingOf = perOwner((_role: Role) => ({
  score: 0,
  streak: 0,
  fights: 0,
  result: null as WarOfKingsResult | null,
}))

const placeLettersOf = perOwner((_world: World) => ({ areDue: false }))

/** A timed event: duels of two players, as many as they like. */
export default function addKings(world: World) {
  const { zones } = world
  const lead = (player: ActivePlayer) => {
    const { hero } = player
    const other = queue.takeNextReady()?.hero
    const [bot] = findBotsByLevel(hero)
    if (other) new Duel(hero, other)
    else if (bot) {
      bot.matchStrengthOf(hero, BOT_STRENGTH)
      new Duel(hero, bot)
    } else queue.join(player)
  }
  const queue = makeMatchQueue(world, COPY, lead)
  zones.register(ProtocolCodes.WAR_OF_KINGS_MATCH, (_hero, { copyId }, _input, player) => {
    if (copyId > 0 || !isOpen(world, COPY)) refuseEvent(player)
    else queue.join(player)
  })
  world.register(ProtocolCodes.WAR_OF_KINGS_QUIT_MATCH, player => {
    if (player.isPlaying()) queue.leave(player)
  })
  zones.register(ProtocolCodes.WAR_OF_KINGS_GET_LIANZHAN, (hero, zone, _input, player) => {
    if (zone instanceof Duel) zone.addReady(hero)
    player.send(ProtocolCodes.LIANZHAN, out => out.writeShort(standingOf(player.role).streak))
  })
  // A player who has fled by logging out does not see the result.
  world.entered.listen(({ role }) => {
    standingOf(role).result = null
  })
  world.arrived.listen((player, { copyId }) => {
    const standing = standingOf(player.role)
    if (copyId > 0 || !standing.result) return
    player.post(kingsResultReply, { result: standing.result })
    standing.result = null
  })
  world.eventStateChanged.listen(({ row }, state) => {
    if (row.templateId !== TimedEvent.kings) return
    if (state === 'open') resetScores(world)
    if (state !== 'over') return
    placeLettersOf(world).areDue = true
    sendPlaceLetters(world)
  })
}

/** Bots begin with a score, as if they had fought each other already. */
function resetScores(world: World) {
  for (const role of world.roles.values()) Object.assign(standingOf(role), { score: 0, streak: 0, fights: 0 })
  for (const { role, score, streak = 0 } of lastRun(world, COPY)) {
    if (!role.account) Object.assign(standingOf(role), { score, streak, fights: 1 })
  }
  saveRanking(world)
}

function saveRanking(world: World) {
  const fighters = [...world.roles.values()]
    .map(role => ({ role, ...standingOf(role) }))
    .filter(({ fights }) => fights > 0)
    .sort((one, other) => other.score - one.score || other.role.self.combat - one.role.self.combat)
  const places = fighters.map(({ role, score, streak }, i) => ({ role, score, streak, place: i + 1 }))
  saveRun(world, COPY, places)
}

/** Duels that go on after the event's end are waited for. */
function sendPlaceLetters(world: World) {
  const letters = placeLettersOf(world)
  const isFought = [...world.zones.instances].some(place => place instanceof Duel && !place.isDecided)
  if (!letters.areDue || isFought) return
  letters.areDue = false
  for (const { role, place } of lastRun(world, COPY)) {
    if (role.account) sendPlaceAward(role, AWARD_TYPE, place, '王者之战')
  }
}

/** The two can hurt each other once both are there, until one has fallen or left, or the time is up. */
class Duel extends CopyInstance {
  /** Heroes whose client shows the arena and the countdown. */
  private readonly readyHeroes = new Set<Hero>()
  private isOpening = false
  private hasBegun = false
  private winner: Hero | null = null

  constructor(
    private readonly one: Hero,
    private readonly other: Hero,
  ) {
    super(one.role.world, {
      copyId: COPY,
      missionId: findCopy(COPY).missions[0].id,
      mapId: eventMaps.kings.id,
      arrival: START_PLACES[0],
      seconds: WAITING_TIME + LOADING_TIME + FIGHT_TIME,
    })
    this.died.listen(fallen => fallen instanceof Hero && this.setWinner(this.rivalOf(fallen)))
    this.departed.listen(hero => this.setWinner(this.rivalOf(hero)))
    one.hp = one.maxHp
    other.hp = other.maxHp
    this.admit(one)
    this.admit(other, { at: START_PLACES[1] })
  }

  override enter(hero: Hero) {
    super.enter(hero)
    const { clock } = this.world
    if (this.heroes.size < 2) {
      clock.after(WAITING_TIME * 1000, () => this.heroes.size < 2 && this.setWinner(hero))
      return
    }
    clock.after(LOADING_TIME * 1000, () => this.startCountdown())
  }

  /** The last client that has loaded the arena starts the countdown, so that nobody is hit while loading. */
  addReady(hero: Hero) {
    this.readyHeroes.add(hero)
    const areAllIn = [...this.heroes].every(each => !each.player || this.readyHeroes.has(each))
    if (this.heroes.size === 2 && areAllIn) this.startCountdown()
  }

  private startCountdown() {
    if (this.isOpening || this.winner) return
    this.isOpening = true
    const { clock } = this.world
    for (const each of this.heroes) each.addBuff(buffStates.shielded, COUNTDOWN, clock.now, each)
    clock.after(COUNTDOWN * 1000, () => {
      this.hasBegun = true
    })
    clock.after(FIGHT_TIME * 1000, () => this.close())
  }

  override isFoe(hero: Hero, other: Hero) {
    return this.hasBegun && !this.winner && super.isFoe(hero, other)
  }

  /** The hero who has more of his life left wins. */
  override close() {
    const share = ({ hp, maxHp }: Hero) => hp / maxHp
    this.setWinner(share(this.other) > share(this.one) ? this.other : this.one)
    super.close()
  }

  get isDecided() {
    return this.winner !== null
  }

  private rivalOf(hero: Hero) {
    return hero === this.one ? this.other : this.one
  }

  private setWinner(winner: Hero) {
    if (this.winner) return
    this.winner = winner
    this.countResult(winner)
    this.countResult(this.rivalOf(winner))
    saveRanking(this.world)
    sendPlaceLetters(this.world)
    this.world.clock.after(END_DELAY, () => this.close())
  }

  private countResult(hero: Hero) {
    const { role, player } = hero
    const isWon = hero === this.winner
    const standing = standingOf(role)
    standing.fights++
    standing.score += isWon ? POINTS.won : POINTS.lost
    standing.streak = isWon ? standing.streak + 1 : 0
    if (standing.streak >= FAMOUS_STREAK) {
      announce(this.world.activePlayers(), STREAK_NOTICE, [standing.streak, role.self.nick])
    }
    if (!player) return
    const [awards = []] = findCopy(COPY).missions[0].awards
    const share = isWon ? 1 : 0.5
    const gifts = withHonourBonus(role, awards).map(([id, count]): Gift => [id, Math.ceil(count * share)])
    const gains = standing.fights > PAID_FIGHTS ? [] : gifts
    deliver(role, gains, { title: '王者之战奖励', text: '未能当场领取的奖励随信附上。' })
    standing.result = filled(WarOfKingsResult, {
      isWon,
      score: standing.score,
      gains: gains.map(([templateId, count]) => ({ templateId, count })),
    })
  }
}
