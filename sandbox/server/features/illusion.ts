import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  tghjBoxReply,
  tghjBoxRequest,
  tghjDrawReply,
  tghjDrawRequest,
  tghjMatchReply,
  tghjRefreshRequest,
  tghjReply,
} from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { items } from '../../content/ids'
import { keep } from '../keep'
import type { RunRecord } from '../RunRecord'
import type { World } from '../World'
import { lay } from '../world/drops'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import type { Zone } from '../world/Zone'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'
import { RewardBoxes } from './events/RewardBoxes'

const rules: EventRules = {
  copyId: copies.TGHJ_COPYID,
  map: eventMaps.illusion,
  size: 3,
  factor: 0.6,
  ease: 0.15,
}
/** What each floor asks for; the fifth has nothing above it. */
const GOALS = [40, 60, 80, 100, 0]
const POINTS = 10
const KEY_CHANCE = 0.5
/** Golden keys lie on the upper floors only. */
const GOLD = { floor: 4, chance: 0.3 }

/** Of somebody in this run. */
const boxesOf = keep((_record: RunRecord) => new RewardBoxes())

/** Five floors of phantoms, who leave keys for two boxes. */
export default function addIllusion(world: World) {
  addEvent(world, {
    rules,
    make: hero => new Floor(hero, 1),
    match: {
      start: ProtocolCodes.TGHJ_MATCH,
      cancel: ProtocolCodes.TGHJ_MATCH_EXTI,
      answer: tghjMatchReply,
    },
    isSolo: true,
  })
  world.spoilt.follow(({ inventory }) => {
    inventory.add([
      [items.palaceKey, 6],
      [items.palaceGoldKey, 3],
    ])
  })
  // Whose line broke before he went up is told once more.
  world.arrived.follow(({ hero }, zone) => {
    if (zone instanceof Floor) zone.offerNext(hero)
  })
  world.zones.register(ProtocolCodes.TGHJ_NEXT_FLOOR, (hero, zone) => {
    if (zone instanceof Floor) zone.rise(hero)
  })
  const findBoxes = (hero: Hero, zone: Zone, type: number) => {
    if (!(zone instanceof Floor)) return
    const boxes = boxesOf(zone.recordOf(hero))
    return boxes.isOpen(type, zone.floor) ? boxes : undefined
  }
  world.zones.answer(tghjBoxRequest, (hero, zone, { type }, player) => {
    const boxes = findBoxes(hero, zone, type)
    if (boxes) player.post(tghjBoxReply, { type, items: boxes.list(type) })
  })
  world.zones.answer(tghjDrawRequest, (hero, zone, { type }, player) => {
    const place = findBoxes(hero, zone, type)?.draw(player, type) ?? 0
    player.post(tghjDrawReply, { type, place })
  })
  world.zones.answer(tghjRefreshRequest, (hero, zone, { type }, player) => {
    const boxes = findBoxes(hero, zone, type)
    boxes?.refill(player, type)
    if (boxes) player.post(tghjBoxReply, { type, items: boxes.list(type) })
  })
}

class Floor extends EventPlace {
  constructor(
    hero: Hero,
    readonly floor: number,
  ) {
    super(hero, rules)
  }

  offerNext(hero: Hero) {
    if (this.isDone(hero)) hero.player?.send(ProtocolCodes.TGHJ_NEXT_FLOOR)
  }

  rise(hero: Hero) {
    if (!this.isDone(hero)) return
    const next = new Floor(hero, this.floor + 1)
    this.recordOf(hero).score = 0
    next.join(hero)
    this.close()
  }

  /** Each floor counts from nothing, but there is only one way up. */
  protected override hasDoneHisPart(hero: Hero) {
    return this.floor > 1 || super.hasDoneHisPart(hero)
  }

  protected override slain(hero: Hero, { pos }: Monster) {
    const wasDone = this.isDone(hero)
    this.score(hero, POINTS)
    this.tellOwn(hero)
    if (!hero.player) return
    const { chance } = this.world
    if (chance() < KEY_CHANCE) lay(this, [items.palaceKey, 1], pos, hero.id)
    if (this.floor >= GOLD.floor && chance() < GOLD.chance) lay(this, [items.palaceGoldKey, 1], pos, hero.id)
    if (!wasDone) this.offerNext(hero)
  }

  protected override tellAll() {
    for (const hero of this.company) this.tellOwn(hero)
  }

  private isDone(hero: Hero) {
    const goal = GOALS[this.floor - 1]!
    return goal > 0 && this.scoreOf(hero) >= goal
  }

  private tellOwn(hero: Hero) {
    hero.player?.post(tghjReply, {
      floor: this.floor,
      score: this.scoreOf(hero),
      nextScore: GOALS[this.floor - 1]!,
    })
  }
}
