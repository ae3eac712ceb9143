import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  illusionBoxReply,
  illusionBoxRequest,
  illusionDrawReply,
  illusionDrawRequest,
  illusionMatchReply,
  illusionRefillRequest,
  illusionReply,
} from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { items } from '../../content/ids'
import { perOwner } from '../perOwner'
import type { RunRecord } from '../RunRecord'
import type { World } from '../World'
import { dropItem } from '../world/drops'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import type { Zone } from '../world/Zone'
import { addEvent } from './events/addEvent'
import { EventInstance, type EventRules } from './events/EventInstance'
import { PalaceBoxes } from './events/PalaceBoxes'

const rules: EventRules = {
  copyId: copies.TGHJ_COPYID,
  map: eventMaps.illusion,
  size: 3,
  monsterStrength: 0.6,
  monsterAttackShare: 0.15,
}
/** Points that are needed on each floor to go up. The fifth is the top. */
const POINTS_TO_GO_UP = [40, 60, 80, 100, 0]
const POINTS_PER_KILL = 10
const KEY_CHANCE = 0.5
/** Golden keys drop on the upper floors only. */
const GOLDEN_KEY = { floor: 4, chance: 0.3 }

/** The boxes last for one run. */
const boxesOf = perOwner((_record: RunRecord) => new PalaceBoxes())

/** A timed event: five floors of phantoms, which leave keys for two boxes. */
export default function addIllusion(world: World) {
  addEvent(world, {
    rules,
    make: hero => new Floor(hero, 1),
    match: {
      start: ProtocolCodes.TGHJ_MATCH,
      cancel: ProtocolCodes.TGHJ_MATCH_EXTI,
      answer: illusionMatchReply,
    },
    isSolo: true,
  })
  world.veteransCreated.listen(({ inventory }) => {
    inventory.add([
      [items.palaceKey, 6],
      [items.palaceGoldKey, 3],
    ])
  })
  // Repeats the offer for a player who lost his connection before he went up.
  world.arrived.listen(({ hero }, zone) => {
    if (zone instanceof Floor) zone.offerNextFloor(hero)
  })
  world.zones.register(ProtocolCodes.TGHJ_NEXT_FLOOR, (hero, zone) => {
    if (zone instanceof Floor) zone.goUp(hero)
  })
  const findBoxes = (hero: Hero, zone: Zone, type: number) => {
    if (!(zone instanceof Floor)) return
    const boxes = boxesOf(zone.recordOf(hero))
    return boxes.isOpen(type, zone.floor) ? boxes : undefined
  }
  world.zones.answer(illusionBoxRequest, (hero, zone, { type }, player) => {
    const boxes = findBoxes(hero, zone, type)
    if (boxes) player.post(illusionBoxReply, { type, items: boxes.list(type) })
  })
  world.zones.answer(illusionDrawRequest, (hero, zone, { type }, player) => {
    const place = findBoxes(hero, zone, type)?.draw(player, type) ?? 0
    player.post(illusionDrawReply, { type, place })
  })
  world.zones.answer(illusionRefillRequest, (hero, zone, { type }, player) => {
    const boxes = findBoxes(hero, zone, type)
    boxes?.refill(player, type)
    if (boxes) player.post(illusionBoxReply, { type, items: boxes.list(type) })
  })
}

class Floor extends EventInstance {
  constructor(
    hero: Hero,
    readonly floor: number,
  ) {
    super(hero, rules)
  }

  offerNextFloor(hero: Hero) {
    if (this.mayGoUp(hero)) hero.player?.send(ProtocolCodes.TGHJ_NEXT_FLOOR)
  }

  goUp(hero: Hero) {
    if (!this.mayGoUp(hero)) return
    const next = new Floor(hero, this.floor + 1)
    this.recordOf(hero).score = 0
    next.join(hero)
    this.close()
  }

  /** Each floor begins with a score of 0, but only a player who has fought gets above the first one. */
  protected override hasContributed(hero: Hero) {
    return this.floor > 1 || super.hasContributed(hero)
  }

  protected override handleKill(hero: Hero, { pos }: Monster) {
    const wasDone = this.mayGoUp(hero)
    this.addScore(hero, POINTS_PER_KILL)
    this.tellScore(hero)
    if (!hero.player) return
    const { random } = this.world
    if (random() < KEY_CHANCE) dropItem(this, [items.palaceKey, 1], pos, hero.id)
    if (this.floor >= GOLDEN_KEY.floor && random() < GOLDEN_KEY.chance)
      dropItem(this, [items.palaceGoldKey, 1], pos, hero.id)
    if (!wasDone) this.offerNextFloor(hero)
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) this.tellScore(hero)
  }

  private mayGoUp(hero: Hero) {
    const goal = POINTS_TO_GO_UP[this.floor - 1]
    return goal > 0 && this.scoreOf(hero) >= goal
  }

  private tellScore(hero: Hero) {
    hero.player?.post(illusionReply, {
      floor: this.floor,
      score: this.scoreOf(hero),
      nextScore: POINTS_TO_GO_UP[this.floor - 1],
    })
  }
}
