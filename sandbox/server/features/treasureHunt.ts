import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { takeTreasureAwardRequest } from '../../../src/features/copy/damageAwards'
import { xunBaoMatchReply, xunBaoReply } from '../../../src/features/events/eventMessages'
import { TreasureDamage } from '../../../src/features/events/XunBaoInfo'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { items } from '../../content/ids'
import { around } from '../../content/places'
import type { Gift } from '../Inventory'
import type { World } from '../World'
import { Drop } from '../world/Drop'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { BossHunt } from './events/BossHunt'
import type { EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.XUNBAO_COPYID,
  map: eventMaps.treasure,
  size: 4,
  boxType: 26,
}
/** The beast loses something with each fifth of its life. */
const PARTS = 5
const LOOT: readonly Gift[] = [
  [items.goldIngot, 1],
  [items.goldIngot, 1],
  [items.silverBox, 1],
  [items.copper, 10_000],
]

/** A beast loses its treasures while it is fought, and the own damage opens boxes. */
export default function addTreasureHunt(world: World) {
  addEvent(world, {
    rules,
    make: hero => new TreasureHunt(hero, rules),
    match: {
      start: ProtocolCodes.COPY_XUNBAO_MATCH,
      cancel: ProtocolCodes.COPY_XUNBAO_MATCH_EXIT,
      answer: xunBaoMatchReply,
    },
  })
  world.zones.register(ProtocolCodes.COPY_XUNBAO_INFO, (hero, zone) => {
    if (zone instanceof TreasureHunt) zone.tellOwn(hero)
  })
  world.zones.answer(takeTreasureAwardRequest, (hero, zone, { awardId }) => {
    if (!(zone instanceof TreasureHunt)) return
    zone.openBox(hero, awardId)
    zone.tellOwn(hero)
  })
}

class TreasureHunt extends BossHunt {
  private partsLeft = PARTS

  /** Who comes late finds another beast. */
  override isOpenTo(hero: Hero) {
    return super.isOpenTo(hero) && this.hasPartFor(hero)
  }

  tellOwn(hero: Hero) {
    const { boxes, score } = this.recordOf(hero)
    hero.player?.post(xunBaoReply, {
      damage: filled(TreasureDamage, { selfHurt: score, awardIds: [...boxes] }),
    })
  }

  protected override tellAll() {
    for (const hero of this.company) this.tellOwn(hero)
  }

  protected override hurt(beast: Monster) {
    while (beast.hp <= (beast.maxHp * (this.partsLeft - 1)) / PARTS && this.partsLeft > 0) {
      this.partsLeft--
      this.scatter(beast)
    }
  }

  protected fallen() {
    this.win()
  }

  /** Who hunts once more in the same hour has what he picks up. */
  protected override farewellTo(hero: Hero) {
    return this.recordOf(hero).isOver ? '宝箱已领取过，拾得的财宝归你所有' : super.farewellTo(hero)
  }

  private scatter({ pos }: Monster) {
    around(pos, LOOT.length, 130).forEach((place, i) => {
      this.addDrop(new Drop(this.world.zones.nextId(), LOOT[i]!, this.ground.nearestOpen(place), 0))
    })
  }
}
