import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import {
  WuShenHurtRankInfo,
  WuShenRankInfo,
  wuShenAwardRequest,
  wuShenEnterRequest,
  wuShenHurtReply,
  wuShenReply,
  wuShenRoomReply,
  wuShenRoomRequest,
} from '../../../src/features/events/eventMessages'
import { BOXES_TO_RISE } from '../../../src/features/events/eventRules'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventCollects, eventMaps } from '../../content/eventWorld'
import { arenaPlaces, around } from '../../content/places'
import { keep } from '../keep'
import { announce } from '../notices'
import { onFoot } from '../onFoot'
import type { Role } from '../Role'
import { findLostPlace, type RunRecord } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { endWithHour, isOpen, makeSearch, refuseEvent } from './events/addEvent'
import { EventPlace, type EventRules, findSeat } from './events/EventPlace'

const copyId = copies.WUSHEN_COPYID
const trial: EventRules = { copyId, map: eventMaps.godTrial, size: 4, factor: 0.7, boxType: 21 }

const TRIAL = 1
/** Above the trial. */
const layerNames: Readonly<Record<number, string>> = { 2: '人层', 3: '地层', 4: '天层' }
const layers: Readonly<Record<number, EventRules>> = {
  2: { copyId, map: eventMaps.godsOfMen, size: 6, strength: 0.4, awardType: 29 },
  3: { copyId, map: eventMaps.godsOfEarth, size: 6, strength: 0.5, awardType: 28 },
  4: { copyId, map: eventMaps.godsOfHeaven, size: 6, strength: 0.6, awardType: 16 },
}

/** Who opens them first, finds his equals in heaven. */
const fromHeaven = [4, 3, 2]

const PLACES_ABOVE = Object.values(layers).reduce((sum, { size }) => sum + size, 0)

const SWORDS = 4
/** New swords appear so often, in milliseconds, where some were pulled out. */
const SWORD_TIME = 60_000
const MOST_DROPPED = 12
const WINNERS = 3

/** Those that somebody carries above. */
const swordsOf = keep((_record: RunRecord) => ({ score: 0 }))
const heightsOf = keep((_world: World) => new Map<number, GodLayer>())

/** Guards are slain for orders, which open boxes and the way up to where swords are fought for. */
export default function addWarGods(world: World) {
  const { zones } = world
  const search = makeSearch(world, copyId, ({ hero }) => {
    const lost = findLostPlace(hero.role, copyId)
    if (lost instanceof GodLayer) lost.join(hero)
    else enterTrial(hero)
  })
  world.whenEntering([copyId], player => {
    if (!isOpen(world, copyId)) return refuseEvent(player)
    // Not everybody sees that he waits.
    player.tip('正在寻找战场，请稍候')
    search.join(player)
  })
  endWithHour(world, copyId)
  world.register(ProtocolCodes.WUSHEN_MATCH_CANCEL, player => {
    if (player.isPlaying()) search.leave(player)
  })
  zones.answer(wuShenAwardRequest, (hero, zone, { awardId }) => {
    if (zone instanceof GodTrial) zone.openBox(hero, awardId)
  })
  zones.answer(wuShenRoomRequest, (hero, zone, { layer }) => {
    if (zone instanceof GodTrial && layers[layer]) findLayer(hero, layer).tellRoom(hero)
  })
  zones.answer(wuShenEnterRequest, (hero, zone, { layer }, player) => {
    if (zone instanceof GodLayer && layer === TRIAL) enterTrial(hero)
    if (!(zone instanceof GodTrial) || !layers[layer]) return
    if (zone.recordOf(hero).boxes.size < BOXES_TO_RISE) player.tip('领取三档奖励后才可前往')
    else findLayer(hero, layer).join(hero)
  })
}

function enterTrial(hero: Hero) {
  const place = findSeat(hero, copyId, place => place instanceof GodTrial) ?? new GodTrial(hero, trial)
  place.join(hero)
}

/** Each is there as long as the event, also without players. */
function findLayer(hero: Hero, layer: number) {
  const heights = heightsOf(hero.role.world)
  const known = heights.get(layer)
  if (known && !known.isOver) return known
  const place = new GodLayer(hero, layer)
  heights.set(layer, place)
  place.open(hero)
  return place
}

class GodTrial extends EventPlace {
  /** Fame is won above. */
  protected override get isRemembered() {
    return false
  }

  /** Wayfarers leave players in peace here. */
  override listFoes(hero: Hero) {
    const foes = super.listFoes(hero)
    return hero.player ? foes : foes.filter(({ kind }) => kind !== hero.kind)
  }

  override openBox(hero: Hero, awardId: number) {
    const isOpened = super.openBox(hero, awardId)
    this.tellOwn(hero)
    return isOpened
  }

  protected override slain(hero: Hero) {
    this.score(hero, 1)
    this.tellOwn(hero)
  }

  protected override tellAll() {
    for (const hero of this.company) this.tellOwn(hero)
  }

  protected override getStage() {
    return TRIAL
  }

  /** Behind all who fight above: the client calls the first three victors. */
  protected override getValue(hero: Hero) {
    return PLACES_ABOVE + this.placeOf(hero)
  }

  /** Looks into the layers, which opens them: not when all is over. */
  private tellOwn(hero: Hero) {
    if (!hero.player || this.isOver) return
    const { score, boxes } = this.recordOf(hero)
    hero.player.post(wuShenHurtReply, {
      selfHurt: score,
      layers: fromHeaven.map(layer => ({ layer, players: findLayer(hero, layer).company.length })),
      awardIds: [...boxes],
    })
  }
}

/** Everybody fights everybody for swords. Whoever is beaten loses one to the winner. */
class GodLayer extends EventPlace {
  private readonly fled = new Set<Role>()
  private readonly stopSwords: () => void

  constructor(
    hero: Hero,
    private readonly layer: number,
  ) {
    super(hero, layers[layer]!)
    this.plucked.follow((finder, plant) => {
      this.plants.delete(plant.id)
      this.score(finder, 1)
      this.tellAll()
    })
    this.gone.follow(hero => {
      if (this.isOver) return
      if (!hero.hasLostLine) this.loseAll(hero)
      this.tellAll()
    })
    this.addSwords(Object.values(arenaPlaces).slice(0, SWORDS))
    this.stopSwords = this.world.clock.every(SWORD_TIME, () => {
      if (this.plants.size >= SWORDS) return
      this.addSwords(around(arenaPlaces.middle, SWORDS, 260))
      announce(this.players, 109, [])
    })
  }

  override close() {
    this.stopSwords()
    super.close()
  }

  /** Whoever has left has lost his place. */
  override get ranking() {
    return super.ranking.filter(({ role }) => !this.fled.has(role))
  }

  /** The client looks in from below. */
  tellRoom({ player }: Hero) {
    const { company } = this
    const present = this.ranking.filter(hero => company.includes(hero))
    const best = present.slice(0, WINNERS).map(({ role: { id, self } }) => {
      const { career, nick, combat } = self
      const styles = onFoot(self.styles)
      return filled(WuShenHurtRankInfo, { userId: id, career, nick, combat, styles })
    })
    player?.post(wuShenRoomReply, { players: company.length, best })
  }

  protected override get title() {
    return `${super.title}${layerNames[this.layer]}`
  }

  /** All layers belong to the same run, also those without players. */
  protected override get isRemembered() {
    return true
  }

  protected override seat(hero: Hero) {
    this.fled.delete(hero.role)
    super.seat(hero)
    this.tellAll()
  }

  /** Each wayfarer has found a sword before, which can be won from him. */
  protected override begin({ player }: Hero, record: RunRecord) {
    swordsOf(record).score = player ? 0 : 1
  }

  protected override tallyOf(hero: Hero) {
    return swordsOf(this.recordOf(hero))
  }

  protected override defeated(fallen: Hero, by: Hero) {
    if (this.scoreOf(fallen) === 0) return
    this.score(fallen, -1)
    this.score(by, 1)
    this.tellAll()
  }

  protected override tellAll() {
    const { company } = this
    const lost = this.ranking.filter(hero => !company.includes(hero))
    const away = [...this.fled, ...lost].map(({ id }) => filled(WuShenRankInfo, { userId: id }))
    const players = [...company.map(hero => this.describe(hero)), ...away]
    for (const hero of company) {
      hero.player?.post(wuShenReply, { currentMission: this.layer, players, self: this.describe(hero) })
    }
  }

  protected override chooseStart() {
    const places = Object.values(arenaPlaces)
    return places[Math.floor(this.world.chance() * places.length)]!
  }

  protected override getStage() {
    return this.layer
  }

  protected override getValue(hero: Hero) {
    return this.placeOf(hero)
  }

  protected override listPlaces() {
    return super.listPlaces().map(place => ({ ...place, layer: this.layer }))
  }

  private describe(hero: Hero) {
    const { nick, combat } = hero.role.self
    return filled(WuShenRankInfo, {
      userId: hero.id,
      online: 1,
      rank: this.placeOf(hero),
      score: this.scoreOf(hero),
      nick,
      fight: combat,
    })
  }

  /** Whoever goes leaves on the ground what he carried. */
  private loseAll(hero: Hero) {
    const swords = Math.min(MOST_DROPPED, this.scoreOf(hero))
    this.tallyOf(hero).score = 0
    this.fled.add(hero.role)
    if (swords > 0) {
      this.addSwords(around(hero.pos, swords, 140))
      announce(this.players, 108, [this.layer, hero.role.self.nick])
    }
  }

  private addSwords(places: readonly Readonly<Point>[]) {
    for (const place of places) this.grow(eventCollects.holySword.id, place)
  }
}
