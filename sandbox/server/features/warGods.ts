import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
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
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventCollectPoints, eventMaps } from '../../content/eventWorld'
import { arenaPlaces, around } from '../../content/places'
import { announce } from '../notices'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { findLostInstance, type RunRecord } from '../RunRecord'
import type { World } from '../World'
import { withoutMount } from '../withoutMount'
import type { Hero } from '../world/Hero'
import { closeAtEnd, EventRefusal, makeMatchQueue, refuseEventEntry } from './events/addEvent'
import { EventInstance, type EventRules, findJoinableInstance } from './events/EventInstance'
import { isEventOpen } from './events/openRun'

const copyId = copies.WUSHEN_COPYID

const TRIAL_LAYER = 1
const trialRules: EventRules = {
  copyId,
  map: eventMaps.warGodsTrial,
  // Each player is alone in his trial: in this event the client attacks other fighters before the guards.
  size: 1,
  monsterStrength: 0.7,
  // Several guards attack at once, also while the player opens his boxes or comes back from another layer.
  monsterAttackShare: 0.4,
  boxType: RankAwardType.warGodsTrial,
}

/** The three layers of the war of gods above the trial: men, earth and heaven. */
const upperLayers: Readonly<Record<number, { name: string; rules: EventRules }>> = {
  2: {
    name: '人层',
    rules: {
      copyId,
      map: eventMaps.warGodsBottomLayer,
      size: 6,
      botStrength: 0.4,
      awardType: RankAwardType.warGodsBottomLayer,
    },
  },
  3: {
    name: '地层',
    rules: {
      copyId,
      map: eventMaps.warGodsMiddleLayer,
      size: 6,
      botStrength: 0.5,
      awardType: RankAwardType.warGodsMiddleLayer,
    },
  },
  4: {
    name: '天层',
    rules: {
      copyId,
      map: eventMaps.warGodsTopLayer,
      size: 6,
      botStrength: 0.6,
      awardType: RankAwardType.warGodsTopLayer,
    },
  },
}
/** The layers of the war of gods are opened in this order: each takes the strongest of the bots that are left. */
const LAYERS_FROM_TOP = [4, 3, 2]
const FIGHTERS_ABOVE_TRIAL = Object.values(upperLayers).reduce((sum, { rules }) => sum + rules.size, 0)

const SWORDS_ON_MAP = 4
/** How often new swords appear if some are missing. */
const SWORD_INTERVAL_MS = 60_000
/** A fighter who leaves drops his swords, but no more than this. The rest disappear. */
const MAX_DROPPED_SWORDS = 12
/** Distance of the swords from the fighter who drops them, and of new swords from the middle of the map. */
const DROPPED_SWORD_DISTANCE = 140
const NEW_SWORD_DISTANCE = 260
/** The panel of the war of gods shows the figures of this many fighters in each layer. */
const SHOWN_FIGHTERS = 3

/** The swords that a role carries. Their number is its score in the layers above the trial. */
const swordsOf = perOwner((_record: RunRecord) => ({ score: 0 }))
const openLayersOf = perOwner((_world: World) => new Map<number, GodLayer>())

/**
 * A timed event, the war of gods. It begins with a trial, in which players kill guards to open boxes. Three open boxes
 * let them enter the layers above, where they fight for swords.
 */
export default function addWarGods(world: World) {
  const { zones } = world
  const queue = makeMatchQueue(world, copyId, ({ hero }) => {
    const lostInstance = findLostInstance(hero.role, copyId)
    if (lostInstance instanceof GodLayer) lostInstance.join(hero)
    else enterTrial(hero)
  })
  world.whenEntering([copyId], player => {
    if (!isEventOpen(world, copyId)) return refuseEventEntry(player, EventRefusal.notOpen)
    // The client does not always show that the player is waiting.
    player.tip('正在寻找战场，请稍候')
    queue.join(player)
  })
  closeAtEnd(world, copyId)
  world.answerCode(ProtocolCodes.WUSHEN_MATCH_CANCEL, player => queue.leave(player))
  zones.answer(warGodsAwardRequest, (hero, zone, { awardId }) => {
    if (zone instanceof GodTrial) zone.openBox(hero, awardId)
  })
  zones.answer(warGodsRankRequest, (hero, zone, { layer }) => {
    if (zone instanceof GodTrial && upperLayers[layer]) findOrOpenLayer(hero, layer).sendBestFighters(hero)
  })
  zones.answer(warGodsEnterRequest, (hero, zone, { layer }) => {
    if (zone instanceof GodLayer && layer === TRIAL_LAYER) enterTrial(hero)
    if (zone instanceof GodTrial && upperLayers[layer]) zone.goUp(hero, layer)
  })
}

function enterTrial(hero: Hero) {
  const joinable = findJoinableInstance(hero, copyId, instance => instance instanceof GodTrial)
  const trial = joinable ?? new GodTrial(hero, trialRules)
  trial.join(hero)
}

/**
 * A layer above the trial stays open until the event ends, even without players. Its bots are scaled to the player for
 * whom it was opened.
 */
function findOrOpenLayer(hero: Hero, layer: number) {
  const openLayers = openLayersOf(hero.role.world)
  const openLayer = openLayers.get(layer)
  if (openLayer && !openLayer.isOver) return openLayer
  const newLayer = new GodLayer(hero, layer)
  openLayers.set(layer, newLayer)
  newLayer.addMonstersAndBots(hero)
  return newLayer
}

class GodTrial extends EventInstance {
  goUp(hero: Hero, layer: number) {
    const isPassed = this.recordOf(hero).openedBoxes.size >= BOXES_TO_LEAVE_TRIAL
    if (!isPassed) return hero.player?.tip('领取三档奖励后才可前往')
    // The player comes straight from a fight with the guards.
    hero.heal(hero.maxHp)
    findOrOpenLayer(hero, layer).join(hero)
  }

  override openBox(hero: Hero, awardId: number) {
    const isOpened = super.openBox(hero, awardId)
    this.sendTrialState(hero)
    return isOpened
  }

  protected override handleKill(hero: Hero) {
    this.addScore(hero, 1)
    this.sendTrialState(hero)
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) this.sendTrialState(hero)
  }

  private sendTrialState(hero: Hero) {
    // Counting the fighters in the layers above opens these layers. After the end of the event they must stay closed.
    if (!hero.player || this.isOver) return
    const { score, openedBoxes } = this.recordOf(hero)
    const layers = LAYERS_FROM_TOP.map(layer => ({
      layer,
      players: findOrOpenLayer(hero, layer).participants.length,
    }))
    hero.player.post(warGodsTrialReply, { selfHurt: score, layers, awardIds: [...openedBoxes] })
  }

  /** The result shows the layer. */
  protected override getResultStage() {
    return TRIAL_LAYER
  }

  /** The first rank after those in the layers above: the client celebrates the first three, which nobody can win here. */
  protected override getResultValue() {
    return FIGHTERS_ABOVE_TRIAL + 1
  }

  /** The ranking of the trial is not stored. Only the layers above it count. */
  protected override get keepsRanking() {
    return false
  }
}

/**
 * One of the three layers above the trial, where everybody fights everybody. The winner of a fight takes a sword from
 * the loser.
 */
class GodLayer extends EventInstance {
  /** Fighters who have left. They are not in the ranking, unless they come back. */
  private readonly fled = new Set<Role>()
  private readonly stopAddingSwords: () => void

  constructor(
    hero: Hero,
    private readonly layer: number,
  ) {
    super(hero, upperLayers[layer].rules)
    this.gathered.listen((finder, sword) => {
      this.plants.delete(sword.id)
      this.addScore(finder, 1)
      this.sendStateToAll()
    })
    this.departed.listen(hero => {
      if (this.isOver) return
      if (!hero.isDisconnected) this.flee(hero)
      this.sendStateToAll()
    })
    this.addSwords(Object.values(arenaPlaces).slice(0, SWORDS_ON_MAP))
    this.stopAddingSwords = this.world.clock.every(SWORD_INTERVAL_MS, () => this.replaceMissingSwords())
  }

  override close() {
    this.stopAddingSwords()
    super.close()
  }

  // ---- fighters

  /** The bots for this layer and those below it, the strongest first. */
  protected override chooseBots(hero: Hero) {
    const layerCount = this.layer - TRIAL_LAYER
    const bots = super.chooseBots(hero).slice(0, layerCount * (this.rules.size - 1))
    return bots.sort((one, other) => other.role.self.combat - one.role.self.combat)
  }

  protected override addFighter(hero: Hero) {
    this.fled.delete(hero.role)
    super.addFighter(hero)
    this.sendStateToAll()
  }

  protected override chooseStartPoint() {
    const points = Object.values(arenaPlaces)
    return points[Math.floor(this.world.random() * points.length)]
  }

  /** A fighter who leaves loses his swords and his place in the ranking. */
  private flee(hero: Hero) {
    const droppedCount = Math.min(MAX_DROPPED_SWORDS, this.scoreOf(hero))
    this.scoreRecordOf(hero).score = 0
    this.fled.add(hero.role)
    if (droppedCount === 0) return
    this.addSwords(around(hero.pos, droppedCount, DROPPED_SWORD_DISTANCE))
    announce(this.players, NoticeType.swordsDropped, [this.layer, hero.role.self.nick])
  }

  // ---- swords

  private addSwords(points: readonly Readonly<Point>[]) {
    for (const point of points) this.spawnPlant(eventCollectPoints.holySword.id, point)
  }

  private replaceMissingSwords() {
    if (this.plants.size >= SWORDS_ON_MAP) return
    this.addSwords(around(arenaPlaces.middle, SWORDS_ON_MAP, NEW_SWORD_DISTANCE))
    announce(this.players, NoticeType.newSwords, [])
  }

  /** Each bot begins with a sword that can be won from it. */
  protected override initRecord({ player }: Hero, record: RunRecord) {
    swordsOf(record).score = player ? 0 : 1
  }

  protected override scoreRecordOf(hero: Hero) {
    return swordsOf(this.recordOf(hero))
  }

  protected override handleDefeat(fallen: Hero, winner: Hero) {
    if (this.scoreOf(fallen) === 0) return
    this.addScore(fallen, -1)
    this.addScore(winner, 1)
    this.sendStateToAll()
  }

  // ---- the ranking

  override get ranking() {
    return super.ranking.filter(({ role }) => !this.fled.has(role))
  }

  /** The result of the event has the ranking of each layer, also of one without players. */
  protected override get keepsRanking() {
    return true
  }

  protected override listResults() {
    return super.listResults().map(result => ({ ...result, layer: this.layer }))
  }

  /** The result shows the layer. */
  protected override getResultStage() {
    return this.layer
  }

  /** The result shows the hero's rank in his layer. A fighter who leaves early loses his rank and sees the last one. */
  protected override getResultValue(hero: Hero) {
    return this.isOver ? this.rankOf(hero) : this.rules.size
  }

  protected override get eventName() {
    return `${super.eventName}${upperLayers[this.layer].name}`
  }

  // ---- messages

  /** Shows this layer's best fighters to a player in the trial, who may want to enter it. */
  sendBestFighters({ player }: Hero) {
    const { participants } = this
    const present = this.ranking.filter(hero => participants.includes(hero))
    const best = present.slice(0, SHOWN_FIGHTERS).map(({ role: { id, self } }) => {
      const { career, nick, combat } = self
      const styles = withoutMount(self.styles)
      return filled(WuShenHurtRankInfo, { userId: id, career, nick, combat, styles })
    })
    player?.post(warGodsRankReply, { players: participants.length, best })
  }

  protected override sendStateToAll() {
    const { participants } = this
    const present = participants.map(hero => this.describeFighter(hero))
    // Fighters who have left, or have lost their connection, are listed by their id alone.
    const disconnected = this.ranking.filter(hero => !participants.includes(hero))
    const absent = [...this.fled, ...disconnected].map(({ id }) => filled(WuShenRankInfo, { userId: id }))
    const players = [...present, ...absent]
    for (const hero of participants) {
      hero.player?.post(warGodsLayerReply, {
        currentMission: this.layer,
        players,
        self: this.describeFighter(hero),
      })
    }
  }

  private describeFighter(hero: Hero) {
    const { nick, combat } = hero.role.self
    return filled(WuShenRankInfo, {
      userId: hero.id,
      online: 1,
      rank: this.rankOf(hero),
      score: this.scoreOf(hero),
      nick,
      fight: combat,
    })
  }
}
