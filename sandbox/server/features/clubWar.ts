import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import {
  clubWarPointsReply,
  clubWarReply,
  encouragementsReply,
  encourageReply,
  encourageRequest,
} from '../../../src/features/events/eventMessages'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { copies } from '../../content/copies'
import { eventCollectPoints, eventMaps } from '../../content/eventWorld'
import { skills } from '../../content/ids'
import { arenaPlaces } from '../../content/places'
import { HOUR } from '../Clock'
import { type Club, clubOf, clubsOf } from '../clubs'
import { clubWarRecordsOf, type WarResult } from '../clubWarRecords'
import { pay } from '../goods'
import type { Gift } from '../Inventory'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findSkillRow } from '../rows'
import { shuffle } from '../shuffle'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { distance } from '../world/space'
import { refuseEntry } from '../world/travel'
import { hasPlayers } from './clubs/applying'
import { WarCrystals } from './clubs/WarCrystals'
import { isSignedUp } from './clubWarSigning'
import { closeAtEnd, EventRefusal, refuseEventEntry } from './events/addEvent'
import { addEncouragements, Encouragements } from './events/Encouragements'
import { EventInstance, type EventRules } from './events/EventInstance'
import { findOpenRun } from './events/openRun'
import { sendRankAward } from './events/rankAwards'

const rules: EventRules = {
  copyId: copies.JIAZUWAR_COPYID,
  map: eventMaps.clubWar,
  size: 8,
  botStrength: 0.5,
}
const PLAYERS_PER_SIDE = rules.size / 2
/** One war begins at eight and one at nine in the evening. Each lasts this long. */
const WAR_SECONDS = 900

/** The `value` of the result. */
const RESULT_WON = 1
const RESULT_LOST = 2

type Side = 1 | 2
const SIDES = [1, 2] as const
/** Each side starts here, and hands in its crystals here. */
const campBySide = { 1: arenaPlaces.west, 2: arenaPlaces.east } as const
/** The server accepts a crystal within this distance from the camp, in pixels. Clients hand it in within 200 pixels. */
const HAND_IN_DISTANCE = 300
const POINTS = { kill: 2, crystal: 10 }
/** At this interval each bot has a chance to score a crystal. At most one bot of each side does. */
const BOT_CRYSTAL_INTERVAL_MS = 45_000
const BOT_CRYSTAL_CHANCE = 0.5
/** The panel lists this many players. They also get an award for their ranks. */
const TOP_PLAYERS = 5
const LOSERS_AWARD_SHARE = 0.5

/** The only skills of a fighter who carries a crystal. */
const carrierSkills = [skills.heal, skills.haste].map(({ id }) => findSkillRow(id)!)
const HASTE = { speedFactor: 1.6, durationMs: 6000 }
/** The share of the hit points that the healing skill restores. */
const HEALING_SHARE = 0.4

const ENCOURAGED_PROPERTIES = [PropertyType.PU_GONG, PropertyType.PU_FANG, PropertyType.SHENG_MING]

/** The club against which a club fought its last war, or null. */
const lastOpponentOf = perOwner((_club: Club) => ({ current: null as Club | null }))

/** A timed event: two clubs fight for crystals. */
export default function addClubWar(world: World) {
  const { zones } = world
  addEncouragements(world)
  world.whenEntering([rules.copyId], enterWar)
  closeAtEnd(world, rules.copyId)
  zones.register(ProtocolCodes.JIAZU_WAR_SUBMIT, (hero, zone) => {
    if (zone instanceof ClubWar) zone.handInCrystal(hero)
  })
  zones.answer(encourageRequest, (hero, zone, { kind, place: property }, player) => {
    if (zone instanceof ClubWar) zone.encourage(hero, player, kind, property)
  })
  // Not sent earlier, since the client learns the player's side only when he arrives.
  world.playerArrived.listen((player, zone) => {
    if (zone instanceof ClubWar) zone.sendCampPoints(player)
  })
}

function enterWar(player: ActivePlayer) {
  const { hero, role } = player
  const { world } = role
  const club = clubOf(role)
  const time = findLatestWarTime(world)
  if (!club) return refuseEntry(player, '您还未加入家族')
  if (!time) return refuseEventEntry(player, EventRefusal.notOpen)
  if (time.secondsLeft <= 0) {
    const nextHour = (time.startedAt + HOUR - world.calendar.midnight()) / HOUR
    return refuseEntry(player, `下一场家族大战将于${nextHour}点开始`)
  }
  if (!isSignedUp(club)) return refuseEntry(player, '家族尚未报名')
  const openWar = listWars(world).find(war => !war.isOver && war.makeRoomFor(club))
  const war = openWar ?? new ClubWar(hero, club, time)
  war.join(hero)
}

interface WarTime {
  /** In seconds. */
  startedAt: number
  /** 0 or less when the war is over. */
  secondsLeft: number
}

/** The latest war of this evening: one begins at each full hour while the event is open. */
function findLatestWarTime(world: World): WarTime | undefined {
  const { clock } = world
  const event = findOpenRun(world, rules.copyId)
  if (!event) return
  const passed = (clock.seconds - event.from) % HOUR
  return { startedAt: clock.seconds - passed, secondsLeft: WAR_SECONDS - passed }
}

function listWars({ zones }: World) {
  return [...zones.instances].filter(instance => instance instanceof ClubWar)
}

/** One war between two clubs. */
class ClubWar extends EventInstance {
  private readonly clubs: Record<Side, Club>
  private readonly sideByRole = new Map<Role, Side>()
  private readonly pointsBySide: Record<Side, number> = { 1: 0, 2: 0 }
  private readonly crystals: WarCrystals
  private readonly encouragements = new Encouragements()
  private readonly stopBots: () => void
  /** Whether the results of this war are saved. */
  private isRanked = false

  constructor(hero: Hero, club: Club, { startedAt, secondsLeft }: WarTime) {
    super(hero, { ...rules, startedAt, seconds: secondsLeft })
    this.clubs = { 1: club, 2: this.chooseOpponent(club) }
    const pile = this.spawnPlant(eventCollectPoints.warCrystal.id, arenaPlaces.middle)
    this.crystals = new WarCrystals(this, pile, WAR_SECONDS)
    this.gathered.listen(gatherer => this.crystals.giveTo(gatherer))
    this.departed.listen(fighter => {
      this.crystals.drop(fighter)
      this.encouragements.removeFrom(fighter)
    })
    this.stopBots = this.world.clock.every(BOT_CRYSTAL_INTERVAL_MS, () => this.scoreForBots())
  }

  /**
   * Chooses a club that is not fighting yet. One with players who are online and may come has priority: they will find
   * their own bots beside them. Otherwise it is a club without players, but not the opponent of the last war.
   */
  private chooseOpponent(club: Club) {
    const lastOpponent = lastOpponentOf(club)
    const idleClubs = this.shuffleIdleClubs().filter(other => other !== club)
    const opponent =
      idleClubs.find(other => other.players.length > 0 && isSignedUp(other)) ??
      idleClubs.find(other => !hasPlayers(other) && other !== lastOpponent.current) ??
      clubsOf(this.world)
        .list()
        .find(other => other !== club)!
    lastOpponent.current = opponent
    return opponent
  }

  /** Clubs whose bots can fight come first, the more bots the more likely. */
  private shuffleIdleClubs() {
    const { world } = this
    const fighting = listWars(world).flatMap(war => (war === this ? [] : Object.values(war.clubs)))
    const clubsOfBots = world.bots.flatMap(({ role }) => clubOf(role) ?? [])
    const clubs = [...shuffle(clubsOfBots, world.random), ...shuffle(clubsOf(world).list(), world.random)]
    return clubs.filter(club => !fighting.includes(club))
  }

  override close() {
    // All wars end at the same moment. The first one to close ranks the clubs of all wars, since the awards depend on
    // the complete ranking.
    if (!this.isRanked) {
      const wars = listWars(this.world)
      clubWarRecordsOf(this.world).saveResults(wars.flatMap(war => war.listClubResults()))
      for (const war of wars) war.isRanked = true
    }
    this.stopBots()
    super.close()
  }

  /** A war that all players have left is not ranked. */
  private listClubResults(): readonly WarResult[] {
    if (this.playersAtEnd.length === 0) return []
    const countFighters = (side: Side) => [...this.sideByRole.values()].filter(each => each === side).length
    return SIDES.map(side => ({
      club: this.clubs[side],
      score: this.pointsBySide[side],
      fighters: countFighters(side),
    }))
  }

  /**
   * Returns whether the club can fight here. It can replace an opponent for which only bots fight, but not one whose
   * players may come back.
   */
  makeRoomFor(club: Club) {
    if (Object.values(this.clubs).includes(club)) return true
    const isTaken = this.ranking.some(hero => hero.player && this.sideOfHero(hero) === 2)
    if (!isTaken) this.clubs[2] = club
    return !isTaken
  }

  /** A hero who carries a crystal can only heal himself and run faster. */
  override skillsOf(hero: Hero) {
    return this.crystals.isCarriedBy(hero) ? carrierSkills : super.skillsOf(hero)
  }

  override tryLentSkill(hero: Hero, { templateId }: SkillTemplateInfo) {
    if (!this.crystals.isCarriedBy(hero)) return false
    if (templateId === skills.heal.id) hero.heal(Math.ceil(hero.maxHp * HEALING_SHARE), { showsNumber: true })
    else {
      hero.setSpeedFactor(HASTE.speedFactor)
      this.world.clock.after(HASTE.durationMs, () => hero.setSpeedFactor(1))
    }
    return true
  }

  handInCrystal(hero: Hero) {
    const isHome = distance(hero.pos, campBySide[this.sideOfHero(hero)]) <= HAND_IN_DISTANCE
    if (this.crystals.isCarriedBy(hero) && isHome) {
      this.crystals.handIn(hero)
      this.addPoints(hero, POINTS.crystal)
    }
    // Sent last: if the carrier's buff ended after this reply, the client would report a lost crystal.
    hero.player?.send(ProtocolCodes.JIAZU_WAR_SUBMIT)
  }

  /** A player pays for a chance to raise one of his own bonuses, or one of his side's. `property` is from 1 to 3. */
  encourage(hero: Hero, player: ActivePlayer, kind: number, property: number) {
    const { encouragements } = this
    const side = this.sideOfHero(hero)
    const slot = encouragements.findOpenSlot(hero, side, kind, property)
    if (!slot || !pay(player, { anyDiamonds: encouragements.priceOf(kind) })) return
    const isRaised = encouragements.tryToRaise(slot, this.world.random())
    player.post(encourageReply, { rate: isRaised ? 0 : slot.addRate })
    if (isRaised) {
      const isPersonal = kind === Encouragements.PERSONAL_KIND
      encouragements.applyTo(isPersonal ? [hero] : this.listSide(side), side)
      if (!isPersonal) this.announceEncouragement(hero, property, slot.level)
    }
    this.sendStateToAll()
  }

  private announceEncouragement(buyer: Hero, property: number, level: number) {
    const { name } = this.clubs[this.sideOfHero(buyer)]
    const { nick } = buyer.role.self
    const propertyId = ENCOURAGED_PROPERTIES[property - 1]
    const percent = level * Encouragements.PERCENT_PER_LEVEL
    announce(this.players, NoticeType.clubEncouraged, [name, nick, propertyId, percent])
  }

  sendCampPoints(player: ActivePlayer) {
    player.post(clubWarPointsReply, {
      points: SIDES.map(warState => ({ warState, ...campBySide[warState] })),
    })
    this.crystals.sendCrystalsLeft()
  }

  /** Bots of the two clubs come first, but no more of them than fit on their side. The others are drawn. */
  protected override chooseBots(hero: Hero) {
    const bots = super.chooseBots(hero)
    const listMembers = (club: Club) => bots.filter(({ role }) => clubOf(role) === club)
    const fellows = listMembers(this.clubs[1])
    const rivals = listMembers(this.clubs[2])
    return [
      ...fellows.slice(0, PLAYERS_PER_SIDE - 1),
      ...rivals.slice(0, PLAYERS_PER_SIDE),
      ...shuffle(
        bots.filter(bot => !fellows.includes(bot) && !rivals.includes(bot)),
        this.world.random,
      ),
    ]
  }

  /** A player replaces a bot of his own side, so that the sides stay equally large. */
  protected override canReplace(player: Hero, bot: Hero) {
    return this.sideOfHero(bot) === this.findClubSide(player)
  }

  protected override addFighter(hero: Hero) {
    const side = hero.player ? (this.findClubSide(hero) ?? 1) : this.chooseBotSide(hero)
    this.sideByRole.set(hero.role, side)
    this.camps.set(hero, side)
    super.addFighter(hero)
    this.encouragements.applyTo([hero], side)
  }

  /** The side of the bot's own club if there is room, or else the smaller one. */
  private chooseBotSide(bot: Hero): Side {
    const ownSide = this.findClubSide(bot)
    if (ownSide && this.listSide(ownSide).length < PLAYERS_PER_SIDE) return ownSide
    // Side 1 is the club of the player who opens the war. He enters after the bots, so a tie goes to side 2.
    return this.listSide(1).length < this.listSide(2).length ? 1 : 2
  }

  protected override chooseStartPoint(hero: Hero) {
    return campBySide[this.sideOfHero(hero)]
  }

  protected override handleDefeat(fallen: Hero, winner: Hero) {
    this.crystals.drop(fallen)
    this.addPoints(winner, POINTS.kill)
  }

  /** The winners get the whole award, the losers half of it. The best players and all clubs also get rank awards. */
  protected override rewardAtEnd(hero: Hero) {
    const { awards } = this.mission
    const share = this.getResultValue(hero) === RESULT_WON ? 1 : LOSERS_AWARD_SHARE
    const gifts = (awards[0] ?? []).map(([id, count]): Gift => [id, Math.ceil(count * share)])
    this.reward(hero, gifts)
    this.sendRankAwards(hero)
  }

  private sendRankAwards(hero: Hero) {
    const rank = this.rankOf(hero)
    const award = { awardType: RankAwardType.clubWar, eventName: this.eventName }
    if (rank <= TOP_PLAYERS) sendRankAward(hero.role, { ...award, rank })
    const ownClub = this.clubs[this.sideOfHero(hero)]
    // Not the rank of the evening: after a defeat, the mail must not call the club the first.
    const clubRank = clubWarRecordsOf(this.world).rankInLatestWars(ownClub)
    sendRankAward(hero.role, { ...award, rank: clubRank, winner: '你的家族' })
  }

  /** The place of the hero's side: 1 or 2. */
  protected override getResultValue(hero: Hero) {
    const side = this.sideOfHero(hero)
    const otherSide = side === 1 ? 2 : 1
    return this.pointsBySide[side] >= this.pointsBySide[otherSide] ? RESULT_WON : RESULT_LOST
  }

  protected override sendStateToAll() {
    const clubs = SIDES.map(warState => ({
      id: this.clubs[warState].id,
      score: this.pointsBySide[warState],
      warState,
    }))
    const players = this.ranking.slice(0, TOP_PLAYERS).map((hero, i) => ({
      rank: i + 1,
      score: this.scoreOf(hero),
      nick: hero.role.self.nick,
    }))
    for (const hero of this.participants) {
      if (!hero.player) continue
      hero.player.post(clubWarReply, {
        clubs,
        players,
        selfScore: this.scoreOf(hero),
        selfRank: this.rankOf(hero),
      })
      hero.player.post(encouragementsReply, this.encouragements.describeSlots(hero))
    }
  }

  private findClubSide({ role }: Hero) {
    return SIDES.find(side => this.clubs[side] === clubOf(role))
  }

  private sideOfHero({ role }: Hero): Side {
    return this.sideByRole.get(role) ?? 1
  }

  /** The fighters of a side who are here now. */
  private listSide(side: Side) {
    return this.participants.filter(hero => this.sideOfHero(hero) === side)
  }

  private addPoints(hero: Hero, points: number) {
    this.addScore(hero, points)
    this.pointsBySide[this.sideOfHero(hero)] += points
    this.sendStateToAll()
  }

  /** Bots do not carry crystals, but now and then one of them scores as if it did. */
  private scoreForBots() {
    for (const side of SIDES) {
      const bot = this.listSide(side).find(
        ({ player, isDead }) => !player && !isDead && this.world.random() < BOT_CRYSTAL_CHANCE,
      )
      if (bot) this.addPoints(bot, POINTS.crystal)
    }
  }
}
