import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import {
  clubWarCrystalReply,
  clubWarPointsReply,
  clubWarReply,
  encouragementsReply,
  encourageReply,
  encourageRequest,
} from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventCollects, eventMaps } from '../../content/eventWorld'
import { buffStates, skills } from '../../content/ids'
import { arenaPlaces } from '../../content/places'
import { type Club, clubOf, clubsOf } from '../clubs'
import { clubWarOf, type WarResult } from '../clubWar'
import { pay } from '../goods'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findSkillRow } from '../rows'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import type { Plant } from '../world/Plant'
import { distance } from '../world/space'
import { refuseEntry } from '../world/travel'
import { closeAtEnd, refuseEvent } from './events/addEvent'
import { addEncouragements, Encouragements } from './events/Encouragements'
import { EventPlace, type EventRules, findRun, sendPlaceAward } from './events/EventPlace'

const ENCOURAGEMENT_NOTICE = 65
const rules: EventRules = {
  copyId: copies.JIAZUWAR_COPYID,
  map: eventMaps.clubWar,
  size: 8,
  botStrength: 0.5,
}
const SIDE_SIZE = rules.size / 2
const HOUR = 3600
/** One war begins at eight and one at nine. Each lasts for so many seconds. */
const WAR_TIME = 900

type Side = 1 | 2
const SIDES = [1, 2] as const
/** Each side starts here, and hands in its crystals here. */
const campBySide = { 1: arenaPlaces.west, 2: arenaPlaces.east } as const
/** Distance from the camp at which a crystal is accepted. The client asks at 200. */
const HAND_IN_DISTANCE = 300
const CRYSTALS = 12
const POINTS = { kill: 2, crystal: 10 }
/** How often the bots of a side may bring a crystal home, in milliseconds. */
const BOT_CRYSTAL_INTERVAL = 45_000
const SHOWN_PLAYERS = 5
/** Type of the awards for the clubs' places and for the best players. */
const AWARD_TYPE = 12
const HASTE = { factor: 1.6, time: 6000 }
const HEALING_SHARE = 0.4

const ENCOURAGED_PROPERTIES = [PropertyType.PU_GONG, PropertyType.PU_FANG, PropertyType.SHENG_MING]
const carrierSkills = [skills.heal, skills.haste].map(({ id }) => findSkillRow(id)!)

/** A timed event: two clubs fight for crystals. */
export default function addClubWar(world: World) {
  const { zones } = world
  const war = clubWarOf(world)
  addEncouragements(world)
  world.whenEntering([rules.copyId], ({ hero, role }) => {
    const player = hero.player!
    const club = clubOf(role)
    const run = findWar(world)
    if (!club) return refuseEntry(player, '您还未加入家族')
    if (!run) return refuseEvent(player)
    if (run.seconds <= 0) {
      const next = (run.since + HOUR - world.calendar.midnight()) / HOUR
      return refuseEntry(player, `下一场家族大战将于${next}点开始`)
    }
    if (!war.signedUpClubs.has(club)) return refuseEntry(player, '家族尚未报名')
    const known = zones.findInstance(
      rules.copyId,
      place => place instanceof ClubWar && !place.isOver && place.makeRoomFor(club),
    )
    const place = known instanceof ClubWar ? known : new ClubWar(hero, club, run)
    place.join(hero)
  })
  closeAtEnd(world, rules.copyId)
  zones.register(ProtocolCodes.JIAZU_WAR_SUBMIT, (hero, zone) => {
    if (zone instanceof ClubWar) zone.handInCrystal(hero)
  })
  zones.answer(encourageRequest, (hero, zone, { kind, place }, player) => {
    if (zone instanceof ClubWar) zone.encourage(hero, player, kind, place)
  })
  // Only now does the client know the player's own record, and with it his side.
  world.arrived.listen((player, zone) => {
    if (zone instanceof ClubWar) zone.sendCamps(player)
  })
}

/** The war that began last this evening. Its `seconds` are what is left of it, and negative when it is over. */
function findWar(world: World) {
  const { clock } = world
  const opening = findRun(world, rules.copyId)
  if (!opening) return
  const passed = (clock.seconds - opening.from) % HOUR
  return { since: clock.seconds - passed, seconds: WAR_TIME - passed }
}

function listWars({ zones }: World) {
  return [...zones.instances].filter(place => place instanceof ClubWar)
}

class ClubWar extends EventPlace {
  private readonly clubs: Record<Side, Club>
  private readonly sideByRole = new Map<Role, Side>()
  private readonly pointsBySide: Record<Side, number> = { 1: 0, 2: 0 }
  private readonly carriers = new Set<Hero>()
  private readonly crystal: Plant
  private crystalsLeft = CRYSTALS
  private readonly encouragements = new Encouragements()
  private readonly stopBots: () => void

  constructor(hero: Hero, club: Club, run: { since: number; seconds: number }) {
    super(hero, { ...rules, ...run })
    const rivals = clubsOf(this.world)
      .list()
      .filter(other => other !== club)
    const fighting = listWars(this.world).flatMap(war => (war === this ? [] : Object.values(war.clubs)))
    this.clubs = { 1: club, 2: rivals.find(other => !fighting.includes(other)) ?? rivals[0]! }
    this.crystal = this.spawnPlant(eventCollects.warCrystal.id, arenaPlaces.middle)
    this.gathered.listen(carrier => this.takeCrystal(carrier))
    this.departed.listen(fugitive => {
      this.dropCrystal(fugitive)
      this.encouragements.removeFrom(fugitive)
    })
    this.stopBots = this.world.clock.every(BOT_CRYSTAL_INTERVAL, () => this.scoreForBots())
  }

  override close() {
    // All wars end at the same moment. The first one that closes ranks the clubs of all, and pays by that ranking.
    if (!this.isOver) clubWarOf(this.world).saveResults(listWars(this.world).flatMap(war => war.listClubs()))
    this.stopBots()
    super.close()
  }

  /** A war that all players have left is not ranked. */
  private listClubs(): readonly WarResult[] {
    if (this.isOver || this.playersAtEnd.length === 0) return []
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
    return this.carriers.has(hero) ? carrierSkills : super.skillsOf(hero)
  }

  override useLentSkill(hero: Hero, { templateId }: SkillTemplateInfo) {
    if (!this.carriers.has(hero)) return false
    if (templateId === skills.heal.id) hero.heal(Math.ceil(hero.maxHp * HEALING_SHARE), true)
    else {
      hero.setSpeedFactor(HASTE.factor)
      this.world.clock.after(HASTE.time, () => hero.setSpeedFactor(1))
    }
    return true
  }

  handInCrystal(hero: Hero) {
    const { player } = hero
    const isThere = distance(hero.pos, campBySide[this.sideOfHero(hero)]) <= HAND_IN_DISTANCE
    if (this.carriers.has(hero) && isThere) {
      this.carriers.delete(hero)
      // The client would take a state that ends after the answer for a lost crystal.
      hero.removeBuffs(buffStates.carrier)
      this.addPoints(hero, POINTS.crystal)
    }
    player?.send(ProtocolCodes.JIAZU_WAR_SUBMIT)
  }

  encourage(hero: Hero, player: ActivePlayer, kind: number, place: number) {
    const side = this.sideOfHero(hero)
    const slot = this.encouragements.findOpenSlot(hero, side, kind, place)
    if (!slot || !pay(player, { anyDiamonds: this.encouragements.priceOf(kind) })) return
    const isRaised = this.encouragements.tryToRaise(slot, this.world.random())
    player.post(encourageReply, { rate: isRaised ? 0 : slot.addRate })
    if (isRaised && kind === Encouragements.PERSONAL) this.encouragements.applyTo([hero], side)
    else if (isRaised) {
      const allies = this.participants.filter(each => this.sideOfHero(each) === side)
      this.encouragements.applyTo(allies, side)
      const property = ENCOURAGED_PROPERTIES[place - 1]!
      const percent = slot.level * Encouragements.PERCENT_PER_LEVEL
      announce(this.players, ENCOURAGEMENT_NOTICE, [
        this.clubs[side].name,
        hero.role.self.nick,
        property,
        percent,
      ])
    }
    this.tellAll()
  }

  sendCamps(player: ActivePlayer) {
    player.post(clubWarPointsReply, {
      points: SIDES.map(warState => ({ warState, ...campBySide[warState] })),
    })
    this.sendCrystal()
  }

  /** Of the player's own club, no more bots come than fit on his side. */
  protected override chooseBots(hero: Hero) {
    const peers = super.chooseBots(hero)
    const isFellow = ({ role }: Hero) => clubOf(role) === clubOf(hero.role)
    return [...peers.filter(isFellow).slice(0, SIDE_SIZE - 1), ...peers.filter(peer => !isFellow(peer))]
  }

  /** A player replaces a bot of his own side, so that the sides stay equally large. */
  protected override canReplace(player: Hero, bot: Hero) {
    return this.sideOfHero(bot) === this.findOwnSide(player)
  }

  protected override addFighter(hero: Hero) {
    const side = hero.player ? (this.findOwnSide(hero) ?? 1) : this.chooseBotSide(hero)
    this.sideByRole.set(hero.role, side)
    this.camps.set(hero, side)
    super.addFighter(hero)
    this.encouragements.applyTo([hero], side)
  }

  /** Its own club's side if there is room, or else the smaller one. */
  private chooseBotSide(bot: Hero): Side {
    const count = (side: Side) => this.participants.filter(each => this.sideOfHero(each) === side).length
    const own = this.findOwnSide(bot)
    if (own && count(own) < SIDE_SIZE) return own
    // If the sides are equal, a bot takes the second one: the player for whom it comes will stand on the first.
    return count(1) < count(2) ? 1 : 2
  }

  protected override chooseStart(hero: Hero) {
    return campBySide[this.sideOfHero(hero)]
  }

  protected override handleDefeat(fallen: Hero, by: Hero) {
    this.dropCrystal(fallen)
    this.addPoints(by, POINTS.kill)
  }

  /**
   * The winners get the whole award, the losers half of it. The best players and the clubs get more for their places.
   */
  protected override rewardAtEnd(hero: Hero) {
    const share = this.getResultValue(hero) === 1 ? 1 : 0.5
    this.reward(
      hero,
      (this.mission.awards[0] ?? []).map(([id, count]) => [id!, Math.ceil(count! * share)]),
    )
    const ownPlace = this.placeOf(hero)
    if (ownPlace <= SHOWN_PLAYERS) sendPlaceAward(hero.role, AWARD_TYPE, ownPlace, this.mission.name)
    const own = this.clubs[this.sideOfHero(hero)]
    const place = clubWarOf(this.world).ranking.findIndex(({ club }) => club === own) + 1
    sendPlaceAward(hero.role, AWARD_TYPE, place, this.mission.name, '你的家族')
  }

  /** 1 for the side that has won, 2 for the other. */
  protected override getResultValue(hero: Hero) {
    const side = this.sideOfHero(hero)
    const otherSide = side === 1 ? 2 : 1
    return this.pointsBySide[side] >= this.pointsBySide[otherSide] ? 1 : 2
  }

  protected override tellAll() {
    const clubs = SIDES.map(warState => ({
      id: this.clubs[warState].id,
      score: this.pointsBySide[warState],
      warState,
    }))
    const players = this.ranking.slice(0, SHOWN_PLAYERS).map((hero, i) => ({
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
        selfRank: this.placeOf(hero),
      })
      hero.player.post(encouragementsReply, this.encouragements.describe(hero))
    }
  }

  private findOwnSide({ role }: Hero) {
    return SIDES.find(side => this.clubs[side] === clubOf(role))
  }

  private sideOfHero({ role }: Hero) {
    return this.sideByRole.get(role) ?? 1
  }

  private addPoints(hero: Hero, points: number) {
    this.addScore(hero, points)
    this.pointsBySide[this.sideOfHero(hero)] += points
    this.tellAll()
  }

  private takeCrystal(hero: Hero) {
    if (this.carriers.has(hero) || this.crystalsLeft === 0) return
    this.carriers.add(hero)
    this.crystalsLeft--
    hero.addBuff(buffStates.carrier, WAR_TIME, this.world.clock.now, hero)
    if (this.crystalsLeft === 0) this.plants.delete(this.crystal.id)
    this.sendCrystal()
  }

  /** The crystal lies in the middle again. */
  private dropCrystal(hero: Hero) {
    if (!this.carriers.delete(hero)) return
    hero.removeBuffs(buffStates.carrier)
    hero.setSpeedFactor(1)
    this.crystalsLeft++
    this.plants.set(this.crystal.id, this.crystal)
    this.crystal.isRipe = true
    this.showPlant(this.crystal)
    this.sendCrystal()
  }

  private sendCrystal() {
    for (const { player } of this.participants) {
      player?.post(clubWarCrystalReply, { collectId: this.crystal.id, left: this.crystalsLeft })
    }
  }

  private scoreForBots() {
    for (const side of SIDES) {
      const hero = this.participants.find(
        each => !each.player && !each.isDead && this.sideOfHero(each) === side && this.world.random() < 0.5,
      )
      if (hero) this.addPoints(hero, POINTS.crystal)
    }
  }
}
