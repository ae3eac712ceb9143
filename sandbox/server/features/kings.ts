import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { kingsResultReply, WarOfKingsResult } from '../../../src/features/copy/copyResults'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { buffStates } from '../../content/ids'
import { arenaPlaces } from '../../content/places'
import { inventRun, lastRun, saveRun } from '../eventRuns'
import { deliver } from '../goods'
import type { Gift } from '../Inventory'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import { withHonourBonus } from '../privileges'
import type { Role } from '../Role'
import { shuffle } from '../shuffle'
import type { World } from '../World'
import { findBotsByLevel } from '../world/bots'
import { CopyInstance } from '../world/CopyInstance'
import { Hero } from '../world/Hero'
import { findCopy } from './copies/CopyBook'
import type { MatchQueue } from './copies/MatchQueue'
import { EventRefusal, makeMatchQueue, refuseEventEntry } from './events/addEvent'
import { isEventOpen } from './events/openRun'
import { sendRankAward } from './events/rankAwards'

const COPY_ID = copies.WANGZHE_COPYID
/** The opponents start within sight of each other. */
const { x, y } = arenaPlaces.middle
const START_POINTS = [
  { x: x - 220, y },
  { x: x + 220, y },
] as const

/** A fighter whose opponent does not come wins after this time. */
const WAITING_SECONDS = 60
/** When both fighters are on the map, their clients have this long to load the arena before the countdown starts. */
const LOADING_SECONDS = 8
/** The fighters are shielded until the countdown is over. */
const COUNTDOWN_SECONDS = 5
/** The longest duration of a duel, including the countdown. */
const FIGHT_SECONDS = 180

/** The players stay for a moment to see the loser fall. */
const LEAVE_DELAY_MS = 2500
/** A bot strikes as often as it can, so it has only a part of the player's strength. */
const BOT_STRENGTH = 0.65
/** A player's opponent is drawn from this many bots, those closest to his level. */
const BOT_OPPONENTS = 8
const POINTS_PER_DUEL = { won: 3, lost: 1 }
const LOSERS_AWARD_SHARE = 0.5
/** A player is rewarded for this many duels in one run. Further ones only bring points. */
const MAX_PAID_DUELS = 30
const MIN_ANNOUNCED_STREAK = 3

/** A role's score in the present run, and the result that its player has not seen yet. */
const standingOf = perOwner((_role: Role) => ({
  score: 0,
  /** Victories in a row. */
  streak: 0,
  duels: 0,
  lastOpponent: null as Role | null,
  unseenResult: null as WarOfKingsResult | null,
}))

/** The awards for the ranking are due when the event is over and they have not been mailed yet. */
const rankAwardsOf = perOwner((_world: World) => ({ areDue: false }))

/** A timed event, the war of kings: duels of two players, as many as they like. */
export default function addKings(world: World) {
  const { zones } = world
  const queue: MatchQueue = makeMatchQueue(world, COPY_ID, player => startDuel(player, queue))
  zones.register(ProtocolCodes.WAR_OF_KINGS_MATCH, (_hero, { copyId }, _input, player) => {
    if (copyId > 0 || !isEventOpen(world, COPY_ID)) refuseEventEntry(player, EventRefusal.notOpen)
    else queue.join(player)
  })
  world.answerCode(ProtocolCodes.WAR_OF_KINGS_QUIT_MATCH, player => queue.leave(player))
  // The client sends this when it shows the arena.
  zones.register(ProtocolCodes.WAR_OF_KINGS_GET_LIANZHAN, (hero, zone, _input, player) => {
    if (zone instanceof Duel) zone.addReady(hero)
    player.send(ProtocolCodes.LIANZHAN, out => out.writeShort(standingOf(player.role).streak))
  })
  // A player who has fled by logging out does not see the result.
  world.playerEntered.listen(({ role }) => {
    standingOf(role).unseenResult = null
  })
  world.playerArrived.listen((player, { copyId }) => {
    const standing = standingOf(player.role)
    if (copyId > 0 || !standing.unseenResult) return
    player.post(kingsResultReply, { result: standing.unseenResult })
    standing.unseenResult = null
  })
  world.eventStateChanged.listen(({ row }, state) => {
    if (row.templateId !== TimedEvent.kings) return
    if (state === 'open') resetStandings(world)
    if (state !== 'over') return
    rankAwardsOf(world).areDue = true
    sendRankAwardsIfDue(world)
  })
}

/**
 * Starts a duel with an opponent from the queue, or else with a bot. Nobody meets the same opponent twice in a row: the
 * weaker of two players would lose all evening.
 */
function startDuel(player: ActivePlayer, queue: MatchQueue) {
  const { hero, role } = player
  const { lastOpponent } = standingOf(role)
  const isNew = (other: Role) => other !== lastOpponent && standingOf(other).lastOpponent !== role
  const opponent = queue.takeNextReady(waiting => isNew(waiting.role))?.hero
  if (opponent) return new Duel(hero, opponent)
  const bots = findBotsByLevel(hero).filter(bot => bot.role !== lastOpponent)
  const [bot] = shuffle(bots.slice(0, BOT_OPPONENTS), role.world.random)
  if (!bot) return queue.join(player)
  bot.matchStrengthOf(hero, BOT_STRENGTH)
  new Duel(hero, bot)
}

/**
 * Bots begin with a score, as if they had fought each other already. It is the same each evening, so that a player who
 * wins half of his duels can come first.
 */
function resetStandings(world: World) {
  for (const role of world.roles.values()) Object.assign(standingOf(role), { score: 0, streak: 0, duels: 0 })
  for (const { role, score, streak = 0 } of inventRun(world, COPY_ID)) {
    Object.assign(standingOf(role), { score, streak, duels: 1 })
  }
  saveRanking(world)
}

function saveRanking(world: World) {
  const ranking = [...world.roles.values()]
    .map(role => ({ role, ...standingOf(role) }))
    .filter(({ duels }) => duels > 0)
    .sort((one, other) => other.score - one.score || other.role.self.combat - one.role.self.combat)
  const results = ranking.map(({ role, score, streak }, i) => ({ role, score, streak, rank: i + 1 }))
  saveRun(world, COPY_ID, results)
}

/** Mails the awards for the ranking, but not before the last duel is over: it may outlast the event. */
function sendRankAwardsIfDue(world: World) {
  const rankAwards = rankAwardsOf(world)
  const isFighting = [...world.zones.instances].some(zone => zone instanceof Duel && !zone.isDecided)
  if (!rankAwards.areDue || isFighting) return
  rankAwards.areDue = false
  for (const { role, rank } of lastRun(world, COPY_ID)) {
    if (role.account)
      sendRankAward(role, { awardType: RankAwardType.warOfKings, rank, eventName: '王者之战' })
  }
}

/**
 * A fight between two heroes. It begins when both have loaded the arena, and ends when one has fallen or left, or when
 * the time is up.
 */
class Duel extends CopyInstance {
  private state: 'loading' | 'countdown' | 'fight' | 'decided' = 'loading'
  /** Heroes whose client shows the arena. */
  private readonly readyHeroes = new Set<Hero>()

  constructor(
    private readonly one: Hero,
    private readonly other: Hero,
  ) {
    super(one.role.world, {
      copyId: COPY_ID,
      missionId: findCopy(COPY_ID).missions[0].id,
      mapId: eventMaps.kings.id,
      arrival: START_POINTS[0],
      seconds: WAITING_SECONDS + LOADING_SECONDS + FIGHT_SECONDS,
    })
    this.died.listen(fallen => {
      if (fallen instanceof Hero) this.decide(this.rivalOf(fallen))
    })
    this.departed.listen(hero => this.decide(this.rivalOf(hero)))
    standingOf(one.role).lastOpponent = other.role
    standingOf(other.role).lastOpponent = one.role
    one.hp = one.maxHp
    other.hp = other.maxHp
    this.admit(one)
    this.admit(other, { at: START_POINTS[1] })
  }

  get isDecided() {
    return this.state === 'decided'
  }

  override enter(hero: Hero) {
    super.enter(hero)
    const { clock } = this.world
    if (this.heroes.size === 2) {
      clock.after(LOADING_SECONDS * 1000, () => this.startCountdown())
      return
    }
    clock.after(WAITING_SECONDS * 1000, () => {
      if (this.heroes.size < 2) this.decide(hero)
    })
  }

  /** The last client that has loaded the arena starts the countdown, so that nobody is hit while loading. */
  addReady(hero: Hero) {
    this.readyHeroes.add(hero)
    const areAllReady = [...this.heroes].every(each => !each.player || this.readyHeroes.has(each))
    if (this.heroes.size === 2 && areAllReady) this.startCountdown()
  }

  private startCountdown() {
    if (this.state !== 'loading') return
    this.state = 'countdown'
    const { clock } = this.world
    for (const hero of this.heroes) hero.addBuff(buffStates.shielded, COUNTDOWN_SECONDS, clock.now, hero)
    clock.after(COUNTDOWN_SECONDS * 1000, () => {
      if (!this.isDecided) this.state = 'fight'
    })
    clock.after(FIGHT_SECONDS * 1000, () => this.close())
  }

  override isFoe(hero: Hero, other: Hero) {
    return this.state === 'fight' && super.isFoe(hero, other)
  }

  /** When the time is up, the hero with the larger share of his HP wins. */
  override close() {
    const hpShare = ({ hp, maxHp }: Hero) => hp / maxHp
    this.decide(hpShare(this.other) > hpShare(this.one) ? this.other : this.one)
    super.close()
  }

  private rivalOf(hero: Hero) {
    return hero === this.one ? this.other : this.one
  }

  /** Ends the duel with this winner. Later calls change nothing. */
  private decide(winner: Hero) {
    if (this.isDecided) return
    this.state = 'decided'
    countDuel(winner, { isWon: true })
    countDuel(this.rivalOf(winner), { isWon: false })
    saveRanking(this.world)
    sendRankAwardsIfDue(this.world)
    this.world.clock.after(LEAVE_DELAY_MS, () => this.close())
  }
}

/** Adds the result of a duel to the hero's score, and rewards him if he is a player. */
function countDuel({ role, player }: Hero, { isWon }: { isWon: boolean }) {
  const standing = standingOf(role)
  standing.duels++
  standing.score += isWon ? POINTS_PER_DUEL.won : POINTS_PER_DUEL.lost
  standing.streak = isWon ? standing.streak + 1 : 0
  if (standing.streak >= MIN_ANNOUNCED_STREAK) {
    announce(role.world.activePlayers(), NoticeType.kingsStreak, [standing.streak, role.self.nick])
  }
  if (!player) return
  const gifts = standing.duels > MAX_PAID_DUELS ? [] : listDuelGifts(role, isWon ? 1 : LOSERS_AWARD_SHARE)
  deliver(role, gifts, { title: '王者之战奖励', text: '未能当场领取的奖励随信附上。' })
  standing.unseenResult = filled(WarOfKingsResult, {
    isWon,
    score: standing.score,
    gains: gifts.map(([templateId, count]) => ({ templateId, count })),
  })
}

function listDuelGifts(role: Role, share: number) {
  const [awards = []] = findCopy(COPY_ID).missions[0].awards
  return withHonourBonus(role, awards).map(([id, count]): Gift => [id, Math.ceil(count * share)])
}
