import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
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
import type { Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import { lay } from '../world/drops'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'
import { RewardBoxes } from './events/RewardBoxes'

const rules: EventRules = {
  copyId: copies.TGHJ_COPYID,
  eventIds: [TimedEvent.illusion],
  map: eventMaps.illusion,
  size: 3,
  factor: 0.6,
}
/** What each floor asks for; the fifth has nothing above it. */
const GOALS = [40, 60, 80, 100, 0]
const POINTS = 10
const KEY_CHANCE = 0.5
/** Golden keys lie on the upper floors only. */
const GOLD = { floor: 4, chance: 0.3 }

const boxesOf = keep((_role: Role) => ({ boxes: new RewardBoxes() }))

/** Five floors of phantoms, who leave keys for two boxes. */
export default function addIllusion(world: World) {
  addEvent(world, {
    rules,
    make: hero => {
      boxesOf(hero.role).boxes = new RewardBoxes()
      return new Floor(hero, 1)
    },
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
  world.zones.register(ProtocolCodes.TGHJ_NEXT_FLOOR, (hero, zone) => {
    if (zone instanceof Floor) zone.rise(hero)
  })
  const tellBox = (player: Playing, type: number) => {
    player.post(tghjBoxReply, { type, items: boxesOf(player.role).boxes.list(type) })
  }
  const canOpen = (hero: Hero, zone: unknown, type: number) =>
    zone instanceof Floor && boxesOf(hero.role).boxes.isOpen(type, zone.floor)
  world.zones.answer(tghjBoxRequest, (hero, zone, { type }, player) => {
    if (canOpen(hero, zone, type)) tellBox(player, type)
  })
  world.zones.answer(tghjDrawRequest, (hero, zone, { type }, player) => {
    const place = canOpen(hero, zone, type) ? boxesOf(hero.role).boxes.draw(player, type) : 0
    player.post(tghjDrawReply, { type, place })
  })
  world.zones.answer(tghjRefreshRequest, (hero, zone, { type }, player) => {
    if (!canOpen(hero, zone, type)) return
    boxesOf(hero.role).boxes.refill(player, type)
    tellBox(player, type)
  })
}

class Floor extends EventPlace {
  constructor(
    hero: Hero,
    readonly floor: number,
  ) {
    super(hero, rules)
  }

  rise(hero: Hero) {
    if (this.isDone(hero)) new Floor(hero, this.floor + 1).join(hero)
  }

  protected override slain(hero: Hero, { pos }: Monster) {
    const wasDone = this.isDone(hero)
    this.score(hero, POINTS)
    this.tellOwn(hero)
    if (!hero.player) return
    const { chance } = this.world
    if (chance() < KEY_CHANCE) lay(this, [items.palaceKey, 1], pos, hero.id)
    if (this.floor >= GOLD.floor && chance() < GOLD.chance) lay(this, [items.palaceGoldKey, 1], pos, hero.id)
    if (!wasDone && this.isDone(hero)) hero.player.send(ProtocolCodes.TGHJ_NEXT_FLOOR)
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
