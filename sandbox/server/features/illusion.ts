import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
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
import type { ActivePlayer } from '../Player'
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
const POINTS_PER_KILL = 10
/** The points that a player needs on each floor to go up. The fifth is the top. */
const POINTS_TO_GO_UP = [40, 60, 80, 100, 0]
const KEY_CHANCE = 0.4
/** Golden keys only drop from this floor on. */
const GOLDEN_KEY = { floor: 4, chance: 0.25 }

/** The boxes of a role in the palace of illusions. They are new in each run. */
const boxesOf = perOwner((record: RunRecord) => new PalaceBoxes(record))

/** A timed event, the palace of illusions: five floors of phantoms, which leave keys for two boxes. */
export default function addIllusion(world: World) {
  const { zones } = world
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
  // Offers the next floor again to a player who lost his connection before he went up.
  world.playerArrived.listen(({ hero }, zone) => {
    if (zone instanceof Floor) zone.offerNextFloor(hero)
  })
  zones.register(ProtocolCodes.TGHJ_NEXT_FLOOR, (hero, zone) => {
    if (zone instanceof Floor) zone.goUp(hero)
  })
  zones.answer(illusionBoxRequest, (hero, zone, { type }, player) => {
    const boxes = findBoxes(hero, zone, type)
    if (boxes) sendRewards(player, boxes, type)
  })
  zones.answer(illusionDrawRequest, (hero, zone, { type }, player) => {
    const position = findBoxes(hero, zone, type)?.draw(player, type) ?? 0
    player.post(illusionDrawReply, { type, place: position })
  })
  zones.answer(illusionRefillRequest, (hero, zone, { type }, player) => {
    const boxes = findBoxes(hero, zone, type)
    if (!boxes) return
    boxes.refill(player, type)
    sendRewards(player, boxes, type)
  })
  world.veteransCreated.listen(({ inventory }) => {
    inventory.add([
      [items.palaceKey, 6],
      [items.palaceGoldKey, 3],
    ])
  })
}

/** The player's boxes, or undefined if a box of this type cannot be opened on his floor. */
function findBoxes(hero: Hero, zone: Zone, type: number) {
  if (!(zone instanceof Floor)) return
  const boxes = boxesOf(zone.recordOf(hero))
  return boxes.canOpen(type, zone.floor) ? boxes : undefined
}

function sendRewards(player: ActivePlayer, boxes: PalaceBoxes, type: number) {
  player.post(illusionBoxReply, { type, items: boxes.listRewards(type) })
}

/** One floor of the palace, for one player and his bots. */
class Floor extends EventInstance {
  constructor(
    hero: Hero,
    readonly floor: number,
  ) {
    super(hero, rules)
  }

  offerNextFloor(hero: Hero) {
    if (this.canGoUp(hero)) hero.player?.send(ProtocolCodes.TGHJ_NEXT_FLOOR)
  }

  goUp(hero: Hero) {
    if (!this.canGoUp(hero)) return
    const nextFloor = new Floor(hero, this.floor + 1)
    this.recordOf(hero).score = 0
    nextFloor.join(hero)
    this.close()
  }

  /** A player above the first floor has fought before, though his score begins with 0 on each floor. */
  protected override hasContributed(hero: Hero) {
    return this.floor > 1 || super.hasContributed(hero)
  }

  protected override handleKill(hero: Hero, { pos }: Monster) {
    const couldGoUp = this.canGoUp(hero)
    this.addScore(hero, POINTS_PER_KILL)
    this.sendScore(hero)
    if (!hero.player) return
    this.dropKeys(pos, hero.id)
    if (!couldGoUp) this.offerNextFloor(hero)
  }

  private dropKeys(pos: Readonly<Point>, ownerId: number) {
    const { random } = this.world
    if (random() < KEY_CHANCE) dropItem(this, [items.palaceKey, 1], pos, ownerId)
    if (this.floor >= GOLDEN_KEY.floor && random() < GOLDEN_KEY.chance)
      dropItem(this, [items.palaceGoldKey, 1], pos, ownerId)
  }

  private get pointsToGoUp() {
    return POINTS_TO_GO_UP[this.floor - 1]
  }

  private canGoUp(hero: Hero) {
    return this.pointsToGoUp > 0 && this.scoreOf(hero) >= this.pointsToGoUp
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) this.sendScore(hero)
  }

  private sendScore(hero: Hero) {
    hero.player?.post(illusionReply, {
      floor: this.floor,
      score: this.scoreOf(hero),
      nextScore: this.pointsToGoUp,
    })
  }
}
