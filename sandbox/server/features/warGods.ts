import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import {
  WuShenHurtRankInfo,
  WuShenRankInfo,
  warGodsAwardRequest,
  warGodsEnterRequest,
  warGodsLayerReply,
  warGodsRankReply,
  warGodsRankRequest,
  warGodsTrialReply,
} from '../../../src/features/events/eventMessages'
import { BOXES_TO_LEAVE_TRIAL } from '../../../src/features/events/eventRules'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventCollects, eventMaps } from '../../content/eventWorld'
import { arenaPlaces, around } from '../../content/places'
import { announce } from '../notices'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findLostInstance, type RunRecord } from '../RunRecord'
import type { World } from '../World'
import { withoutMount } from '../withoutMount'
import type { Hero } from '../world/Hero'
import { closeAtEnd, isOpen, makeMatchQueue, refuseEvent } from './events/addEvent'
import { EventInstance, type EventRules, findJoinableInstance } from './events/EventInstance'

const DROPPED_SWORDS_NOTICE = 108
const NEW_SWORDS_NOTICE = 109
const copyId = copies.WUSHEN_COPYID
const trialRules: EventRules = { copyId, map: eventMaps.godTrial, size: 4, monsterStrength: 0.7, boxType: 21 }

const TRIAL_LAYER = 1
/** Names of the layers above the trial. */
const layerNames: Readonly<Record<number, string>> = { 2: '人层', 3: '地层', 4: '天层' }
const layerRules: Readonly<Record<number, EventRules>> = {
  2: { copyId, map: eventMaps.godsOfMen, size: 6, botStrength: 0.4, awardType: 29 },
  3: { copyId, map: eventMaps.godsOfEarth, size: 6, botStrength: 0.5, awardType: 28 },
  4: { copyId, map: eventMaps.godsOfHeaven, size: 6, botStrength: 0.6, awardType: 16 },
}

/** The layers are filled in this order, so that heaven gets the bots that are nearest to the player's level. */
const layersFromTop = [4, 3, 2]

const PLACES_ABOVE = Object.values(layerRules).reduce((sum, { size }) => sum + size, 0)

const SWORD_COUNT = 4
/** If swords are missing, new ones appear after this time, in milliseconds. */
const SWORD_TIME = 60_000
const MOST_DROPPED = 12
const WINNERS = 3

/** Swords that a role carries in the layers above the trial. */
const swordsOf = perOwner((_record: RunRecord) => ({ score: 0 }))
const openLayersOf = perOwner((_world: World) => new Map<number, GodLayer>())

/**
 * A timed event. In the trial, players kill guards, which opens boxes and the way to the layers above. There they fight
 * for swords.
 */
export default function addWarGods(world: World) {
  const { zones } = world
  const queue = makeMatchQueue(world, copyId, ({ hero }) => {
    const lost = findLostInstance(hero.role, copyId)
    if (lost instanceof GodLayer) lost.join(hero)
    else enterTrial(hero)
  })
  world.whenEntering([copyId], player => {
    if (!isOpen(world, copyId)) return refuseEvent(player)
    // The client does not always show that the player is waiting.
    player.tip('正在寻找战场，请稍候')
    queue.join(player)
  })
  closeAtEnd(world, copyId)
  world.register(ProtocolCodes.WUSHEN_MATCH_CANCEL, player => {
    if (player.isPlaying()) queue.leave(player)
  })
  zones.answer(warGodsAwardRequest, (hero, zone, { awardId }) => {
    if (zone instanceof GodTrial) zone.openBox(hero, awardId)
  })
  zones.answer(warGodsRankRequest, (hero, zone, { layer }) => {
    if (zone instanceof GodTrial && layerRules[layer]) getLayer(hero, layer).tellLayer(hero)
  })
  zones.answer(warGodsEnterRequest, (hero, zone, { layer }, player) => {
    if (zone instanceof GodLayer && layer === TRIAL_LAYER) enterTrial(hero)
    if (!(zone instanceof GodTrial) || !layerRules[layer]) return
    if (zone.recordOf(hero).openedBoxes.size < BOXES_TO_LEAVE_TRIAL) player.tip('领取三档奖励后才可前往')
    else getLayer(hero, layer).join(hero)
  })
}

function enterTrial(hero: Hero) {
  const place =
    findJoinableInstance(hero, copyId, place => place instanceof GodTrial) ?? new GodTrial(hero, trialRules)
  place.join(hero)
}

/** Each layer stays until the event ends, also without players. */
function getLayer(hero: Hero, layer: number) {
  const heights = openLayersOf(hero.role.world)
  const known = heights.get(layer)
  if (known && !known.isOver) return known
  const place = new GodLayer(hero, layer)
  heights.set(layer, place)
  place.addMonstersAndBots(hero)
  return place
}

class GodTrial extends EventInstance {
  /** Only the layers above have a ranking that is kept. */
  protected override get keepsRanking() {
    return false
  }

  /** Bots attack only monsters here. */
  override listFoes(hero: Hero) {
    const foes = super.listFoes(hero)
    return hero.player ? foes : foes.filter(({ kind }) => kind !== hero.kind)
  }

  override openBox(hero: Hero, awardId: number) {
    const isOpened = super.openBox(hero, awardId)
    this.tellTrialState(hero)
    return isOpened
  }

  protected override handleKill(hero: Hero) {
    this.addScore(hero, 1)
    this.tellTrialState(hero)
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) this.tellTrialState(hero)
  }

  protected override getResultStage() {
    return TRIAL_LAYER
  }

  /** The places of the trial are counted after all those above, since the client celebrates the first three. */
  protected override getResultValue(hero: Hero) {
    return PLACES_ABOVE + this.placeOf(hero)
  }

  /** Counting the players of a layer opens it, which must not happen after the end. */
  private tellTrialState(hero: Hero) {
    if (!hero.player || this.isOver) return
    const { score, openedBoxes } = this.recordOf(hero)
    hero.player.post(warGodsTrialReply, {
      selfHurt: score,
      layers: layersFromTop.map(layer => ({ layer, players: getLayer(hero, layer).participants.length })),
      awardIds: [...openedBoxes],
    })
  }
}

/** Everybody fights everybody for swords. The winner takes one from the loser. */
class GodLayer extends EventInstance {
  private readonly fled = new Set<Role>()
  private readonly stopSwords: () => void

  constructor(
    hero: Hero,
    private readonly layer: number,
  ) {
    super(hero, layerRules[layer])
    this.gathered.listen((finder, plant) => {
      this.plants.delete(plant.id)
      this.addScore(finder, 1)
      this.sendStateToAll()
    })
    this.departed.listen(hero => {
      if (this.isOver) return
      if (!hero.isDisconnected) this.dropAllSwords(hero)
      this.sendStateToAll()
    })
    this.addSwords(Object.values(arenaPlaces).slice(0, SWORD_COUNT))
    this.stopSwords = this.world.clock.every(SWORD_TIME, () => {
      if (this.plants.size >= SWORD_COUNT) return
      this.addSwords(around(arenaPlaces.middle, SWORD_COUNT, 260))
      announce(this.players, NEW_SWORDS_NOTICE, [])
    })
  }

  override close() {
    this.stopSwords()
    super.close()
  }

  /** Fighters who have left have no place. */
  override get ranking() {
    return super.ranking.filter(({ role }) => !this.fled.has(role))
  }

  /** Shows this layer to a player in the trial. */
  tellLayer({ player }: Hero) {
    const { participants } = this
    const present = this.ranking.filter(hero => participants.includes(hero))
    const best = present.slice(0, WINNERS).map(({ role: { id, self } }) => {
      const { career, nick, combat } = self
      const styles = withoutMount(self.styles)
      return filled(WuShenHurtRankInfo, { userId: id, career, nick, combat, styles })
    })
    player?.post(warGodsRankReply, { players: participants.length, best })
  }

  protected override get eventName() {
    return `${super.eventName}${layerNames[this.layer]}`
  }

  /** All layers belong to the same run, so a layer without players is kept, too. */
  protected override get keepsRanking() {
    return true
  }

  protected override addFighter(hero: Hero) {
    this.fled.delete(hero.role)
    super.addFighter(hero)
    this.sendStateToAll()
  }

  /** Each bot begins with a sword that can be won from it. */
  protected override initRecord({ player }: Hero, record: RunRecord) {
    swordsOf(record).score = player ? 0 : 1
  }

  protected override scoreRecordOf(hero: Hero) {
    return swordsOf(this.recordOf(hero))
  }

  protected override handleDefeat(fallen: Hero, by: Hero) {
    if (this.scoreOf(fallen) === 0) return
    this.addScore(fallen, -1)
    this.addScore(by, 1)
    this.sendStateToAll()
  }

  protected override sendStateToAll() {
    const { participants } = this
    // Fighters who have left, or have lost their connection, are listed by their id alone.
    const lost = this.ranking.filter(hero => !participants.includes(hero))
    const away = [...this.fled, ...lost].map(({ id }) => filled(WuShenRankInfo, { userId: id }))
    const players = [...participants.map(hero => this.describe(hero)), ...away]
    for (const hero of participants) {
      hero.player?.post(warGodsLayerReply, { currentMission: this.layer, players, self: this.describe(hero) })
    }
  }

  protected override chooseStartPoint() {
    const places = Object.values(arenaPlaces)
    return places[Math.floor(this.world.random() * places.length)]
  }

  protected override getResultStage() {
    return this.layer
  }

  protected override getResultValue(hero: Hero) {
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

  /** A fighter who leaves drops all his swords. */
  private dropAllSwords(hero: Hero) {
    const swords = Math.min(MOST_DROPPED, this.scoreOf(hero))
    this.scoreRecordOf(hero).score = 0
    this.fled.add(hero.role)
    if (swords > 0) {
      this.addSwords(around(hero.pos, swords, 140))
      announce(this.players, DROPPED_SWORDS_NOTICE, [this.layer, hero.role.self.nick])
    }
  }

  private addSwords(places: readonly Readonly<Point>[]) {
    for (const place of places) this.spawnPlant(eventCollects.holySword.id, place)
  }
}
