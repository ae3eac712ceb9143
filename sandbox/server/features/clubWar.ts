import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import {
  jiazuCollectReply,
  jiazuGuwuReply,
  jiazuGuwuRequest,
  jiazuGuwuResultReply,
  jiazuPointReply,
  jiazuWarReply,
} from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventCollects, eventMaps } from '../../content/eventWorld'
import { buffStates, skills } from '../../content/ids'
import { arenaPlaces } from '../../content/places'
import { type Club, clubOf, clubsOf } from '../clubs'
import { clubWarOf, type WarPlace } from '../clubWar'
import { pay } from '../goods'
import { announce } from '../notices'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { findSkillRow } from '../rows'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import type { Plant } from '../world/Plant'
import { distance } from '../world/space'
import { refuseCopy } from '../world/travel'
import { endWithHour, refuseEvent } from './events/addEvent'
import { EventPlace, type EventRules, findRun, sendPlaceAward } from './events/EventPlace'
import { addInspirations, Inspirations } from './events/Inspirations'

const rules: EventRules = {
  copyId: copies.JIAZUWAR_COPYID,
  map: eventMaps.clubWar,
  size: 8,
  strength: 0.5,
}
const HALF = rules.size / 2
/** At eight and at nine: each war lasts a quarter of an hour, in seconds. */
const [HOUR, WAR] = [3600, 900]

type Side = 1 | 2
const SIDES = [1, 2] as const
/** Where each side begins and hands in its crystals. */
const camps = { 1: arenaPlaces.west, 2: arenaPlaces.east } as const
/** The client asks at 200. */
const REACH = 300
const CRYSTALS = 12
const POINTS = { kill: 2, crystal: 10 }
/** How often each side's wayfarers bring one home, in milliseconds. */
const WAYFARER_TIME = 45_000
const SHOWN = 5
/** What the places of the clubs bring to who fought for them, and their own to the best players. */
const AWARDS = 12
const HASTE = { factor: 1.6, time: 6000 }
const HEALING = 0.4

const lentSkills = [skills.heal, skills.haste].map(({ id }) => findSkillRow(id)!)

/** Two clubs fight for crystals. */
export default function addClubWar(world: World) {
  const { zones } = world
  const war = clubWarOf(world)
  addInspirations(world)
  world.whenEntering([rules.copyId], ({ hero, role }) => {
    const player = hero.player!
    const club = clubOf(role)
    const run = findWar(world)
    if (!club) return refuseCopy(player, '您还未加入家族')
    if (!run) return refuseEvent(player)
    if (run.seconds <= 0) {
      const next = (run.since + HOUR - world.calendar.midnight()) / HOUR
      return refuseCopy(player, `下一场家族大战将于${next}点开始`)
    }
    if (!war.signed.has(club)) return refuseCopy(player, '家族尚未报名')
    const known = zones.findPlace(
      rules.copyId,
      place => place instanceof ClubWar && !place.isOver && place.makeRoomFor(club),
    )
    const place = known instanceof ClubWar ? known : new ClubWar(hero, club, run)
    place.join(hero)
  })
  endWithHour(world, rules.copyId)
  zones.register(ProtocolCodes.JIAZU_WAR_SUBMIT, (hero, zone) => {
    if (zone instanceof ClubWar) zone.handIn(hero)
  })
  zones.answer(jiazuGuwuRequest, (hero, zone, { kind, place }, player) => {
    if (zone instanceof ClubWar) zone.inspire(hero, player, kind, place)
  })
  // Before his own record is there, his client does not know his side.
  world.arrived.follow((player, zone) => {
    if (zone instanceof ClubWar) zone.tellPoints(player)
  })
}

/** The last one that has begun this evening, and how much is left of it. */
function findWar(world: World) {
  const { clock } = world
  const opening = findRun(world, rules.copyId)
  if (!opening) return
  const passed = (clock.seconds - opening.from) % HOUR
  return { since: clock.seconds - passed, seconds: WAR - passed }
}

function listWars({ zones }: World) {
  return [...zones.places].filter(place => place instanceof ClubWar)
}

class ClubWar extends EventPlace {
  private readonly clubs: Record<Side, Club>
  private readonly sides = new Map<Role, Side>()
  private readonly points: Record<Side, number> = { 1: 0, 2: 0 }
  private readonly carriers = new Set<Hero>()
  private readonly crystal: Plant
  private crystalsLeft = CRYSTALS
  private readonly inspirations = new Inspirations()
  private readonly stopWayfarers: () => void

  constructor(hero: Hero, club: Club, run: { since: number; seconds: number }) {
    super(hero, { ...rules, ...run })
    const rivals = clubsOf(this.world)
      .list()
      .filter(other => other !== club)
    const fighting = listWars(this.world).flatMap(war => (war === this ? [] : Object.values(war.clubs)))
    this.clubs = { 1: club, 2: rivals.find(other => !fighting.includes(other)) ?? rivals[0]! }
    this.crystal = this.grow(eventCollects.warCrystal.id, arenaPlaces.middle)
    this.plucked.follow(carrier => this.take(carrier))
    this.gone.follow(fugitive => {
      this.drop(fugitive)
      this.inspirations.end(fugitive)
    })
    this.stopWayfarers = this.world.clock.every(WAYFARER_TIME, () => this.helpAlong())
  }

  override close() {
    // All end at the same moment, and the first one pays by the places of all.
    if (!this.isOver) clubWarOf(this.world).end(listWars(this.world).flatMap(war => war.listClubs()))
    this.stopWayfarers()
    super.close()
  }

  /** Who fled from all the others leaves nothing to remember. */
  private listClubs(): readonly WarPlace[] {
    if (this.isOver || this.faithful.length === 0) return []
    const countFighters = (side: Side) => [...this.sides.values()].filter(each => each === side).length
    return SIDES.map(side => ({
      club: this.clubs[side],
      score: this.points[side],
      fighters: countFighters(side),
    }))
  }

  /** A club that comes later takes the place of one that only wayfarers fight for. Players may come back. */
  makeRoomFor(club: Club) {
    if (Object.values(this.clubs).includes(club)) return true
    const isTaken = this.ranking.some(hero => hero.player && this.sideOfHero(hero) === 2)
    if (!isTaken) this.clubs[2] = club
    return !isTaken
  }

  /** Who carries something heavy has only what helps him on. */
  override skillsOf(hero: Hero) {
    return this.carriers.has(hero) ? lentSkills : super.skillsOf(hero)
  }

  override cast(hero: Hero, { templateId }: SkillTemplateInfo) {
    if (!this.carriers.has(hero)) return false
    if (templateId === skills.heal.id) hero.heal(Math.ceil(hero.maxHp * HEALING), true)
    else {
      hero.hurry(HASTE.factor)
      this.world.clock.after(HASTE.time, () => hero.hurry(1))
    }
    return true
  }

  handIn(hero: Hero) {
    const { player } = hero
    const isThere = distance(hero.pos, camps[this.sideOfHero(hero)]) <= REACH
    if (this.carriers.has(hero) && isThere) {
      this.carriers.delete(hero)
      // The client takes a state that ends after the answer for a crystal that was lost.
      hero.recover(buffStates.carrier)
      this.earn(hero, POINTS.crystal)
    }
    player?.send(ProtocolCodes.JIAZU_WAR_SUBMIT)
  }

  inspire(hero: Hero, player: Playing, kind: number, place: number) {
    const side = this.sideOfHero(hero)
    const slot = this.inspirations.find(hero, side, kind, place)
    if (!slot || !pay(player, { anyDiamonds: this.inspirations.priceOf(kind) })) return
    const isRaised = this.inspirations.raise(slot, this.world.chance())
    player.post(jiazuGuwuResultReply, { rate: isRaised ? 0 : slot.addRate })
    const allies = this.company.filter(each => this.sideOfHero(each) === side)
    if (isRaised) {
      this.inspirations.strengthen(kind === Inspirations.PERSONAL ? [hero] : allies, side)
      const property = [PropertyType.PU_GONG, PropertyType.PU_FANG, PropertyType.SHENG_MING][place - 1]!
      const gain = slot.level * Inspirations.PERCENT
      if (kind !== Inspirations.PERSONAL)
        announce(this.players, 65, [this.clubs[side].name, hero.role.self.nick, property, gain])
    }
    this.tellAll()
  }

  tellPoints(player: Playing) {
    player.post(jiazuPointReply, { points: SIDES.map(warState => ({ warState, ...camps[warState] })) })
    this.tellCrystal()
  }

  /** Nobody meets more of his own club than fit on his side. */
  protected override choosePeers(hero: Hero) {
    const peers = super.choosePeers(hero)
    const isFellow = ({ role }: Hero) => clubOf(role) === clubOf(hero.role)
    return [...peers.filter(isFellow).slice(0, HALF - 1), ...peers.filter(peer => !isFellow(peer))]
  }

  /** However many come from one club, the others stay as many. */
  protected override canReplace(hero: Hero, wayfarer: Hero) {
    return this.sideOfHero(wayfarer) === this.findOwnSide(hero)
  }

  protected override seat(hero: Hero) {
    const count = (side: Side) => this.company.filter(each => this.sideOfHero(each) === side).length
    const own = this.findOwnSide(hero)
    // The player for whom they come will stand on the first side.
    const smaller = count(1) < count(2) ? 1 : 2
    const side = hero.player ? (own ?? 1) : own && count(own) < HALF ? own : smaller
    this.sides.set(hero.role, side)
    this.camps.set(hero, side)
    super.seat(hero)
    this.inspirations.strengthen([hero], side)
  }

  protected override chooseStart(hero: Hero) {
    return camps[this.sideOfHero(hero)]
  }

  protected override defeated(fallen: Hero, by: Hero) {
    this.drop(fallen)
    this.earn(by, POINTS.kill)
  }

  /** The winner has all of it, the other half. The board promises more to the best players, too. */
  protected override finish(hero: Hero) {
    const share = this.getValue(hero) === 1 ? 1 : 0.5
    this.reward(
      hero,
      (this.mission.awards[0] ?? []).map(([id, count]) => [id!, Math.ceil(count! * share)]),
    )
    const ownPlace = this.placeOf(hero)
    if (ownPlace <= SHOWN) sendPlaceAward(hero.role, AWARDS, ownPlace, this.mission.name)
    const own = this.clubs[this.sideOfHero(hero)]
    const place = clubWarOf(this.world).ranking.findIndex(({ club }) => club === own) + 1
    sendPlaceAward(hero.role, AWARDS, place, this.mission.name, '你的家族')
  }

  protected override getValue(hero: Hero) {
    const side = this.sideOfHero(hero)
    return this.points[side] >= this.points[side === 1 ? 2 : 1] ? 1 : 2
  }

  protected override tellAll() {
    const clubs = SIDES.map(warState => ({
      id: this.clubs[warState].id,
      score: this.points[warState],
      warState,
    }))
    const players = this.ranking.slice(0, SHOWN).map((hero, i) => ({
      rank: i + 1,
      score: this.scoreOf(hero),
      nick: hero.role.self.nick,
    }))
    for (const hero of this.company) {
      if (!hero.player) continue
      hero.player.post(jiazuWarReply, {
        clubs,
        players,
        selfScore: this.scoreOf(hero),
        selfRank: this.placeOf(hero),
      })
      hero.player.post(jiazuGuwuReply, this.inspirations.describe(hero))
    }
  }

  private findOwnSide({ role }: Hero) {
    return SIDES.find(side => this.clubs[side] === clubOf(role))
  }

  private sideOfHero({ role }: Hero) {
    return this.sides.get(role) ?? 1
  }

  private earn(hero: Hero, points: number) {
    this.score(hero, points)
    this.points[this.sideOfHero(hero)] += points
    this.tellAll()
  }

  private take(hero: Hero) {
    if (this.carriers.has(hero) || this.crystalsLeft === 0) return
    this.carriers.add(hero)
    this.crystalsLeft--
    hero.suffer(buffStates.carrier, WAR, this.world.clock.now, hero)
    if (this.crystalsLeft === 0) this.plants.delete(this.crystal.id)
    this.tellCrystal()
  }

  /** It lies in the middle again. */
  private drop(hero: Hero) {
    if (!this.carriers.delete(hero)) return
    hero.recover(buffStates.carrier)
    hero.hurry(1)
    this.crystalsLeft++
    this.plants.set(this.crystal.id, this.crystal)
    this.crystal.isRipe = true
    this.showPlant(this.crystal)
    this.tellCrystal()
  }

  private tellCrystal() {
    for (const { player } of this.company) {
      player?.post(jiazuCollectReply, { collectId: this.crystal.id, left: this.crystalsLeft })
    }
  }

  private helpAlong() {
    for (const side of SIDES) {
      const hero = this.company.find(
        each => !each.player && !each.isDead && this.sideOfHero(each) === side && this.world.chance() < 0.5,
      )
      if (hero) this.earn(hero, POINTS.crystal)
    }
  }
}
