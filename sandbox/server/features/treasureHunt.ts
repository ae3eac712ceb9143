import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { takeTreasureHuntAwardRequest } from '../../../src/features/copy/damageAwards'
import { treasureHuntMatchReply, treasureHuntReply } from '../../../src/features/events/eventMessages'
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
import type { EventRules } from './events/EventInstance'

const rules: EventRules = {
  copyId: copies.XUNBAO_COPYID,
  map: eventMaps.treasureHunt,
  size: 4,
  boxType: RankAwardType.treasureHunt,
}
/** The beast drops treasures this many times: whenever it has lost another fifth of its HP. */
const DROP_COUNT = 5
const TREASURES: readonly Gift[] = [
  [items.goldIngot, 1],
  [items.goldIngot, 1],
  [items.silverBox, 1],
  [items.copper, 10_000],
]
/** The distance of the treasures from the beast. */
const DROP_DISTANCE = 130

/** A timed event: a beast drops treasures while it is fought, and each player's damage opens boxes for him. */
export default function addTreasureHunt(world: World) {
  addEvent(world, {
    rules,
    make: hero => new TreasureHunt(hero, rules),
    match: {
      start: ProtocolCodes.COPY_XUNBAO_MATCH,
      cancel: ProtocolCodes.COPY_XUNBAO_MATCH_EXIT,
      answer: treasureHuntMatchReply,
    },
  })
  world.zones.register(ProtocolCodes.COPY_XUNBAO_INFO, (hero, zone) => {
    if (zone instanceof TreasureHunt) zone.sendOwnDamage(hero)
  })
  world.zones.answer(takeTreasureHuntAwardRequest, (hero, zone, { awardId }) => {
    if (!(zone instanceof TreasureHunt)) return
    zone.openBox(hero, awardId)
    zone.sendOwnDamage(hero)
  })
}

class TreasureHunt extends BossHunt {
  private dropsLeft = DROP_COUNT

  constructor(hero: Hero, eventRules: EventRules) {
    super(hero, eventRules)
    // The result window lists the treasures that the player has picked up, too.
    this.looted.listen((finder, treasure) => this.recordOf(finder).unreadGains.push(treasure))
  }

  /** A player who comes late gets a beast of his own. */
  override isOpenTo(hero: Hero) {
    return super.isOpenTo(hero) && this.isWorthJoining(hero)
  }

  sendOwnDamage(hero: Hero) {
    const { openedBoxes, score } = this.recordOf(hero)
    hero.player?.post(treasureHuntReply, {
      damage: filled(TreasureDamage, { selfHurt: score, awardIds: [...openedBoxes] }),
    })
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) this.sendOwnDamage(hero)
  }

  /** Drops treasures for each further fifth of its HP that the beast has lost. One hit can take several fifths. */
  protected override handleBossHurt(beast: Monster) {
    const fifthsLeft = Math.ceil((beast.hp * DROP_COUNT) / beast.maxHp)
    for (; this.dropsLeft > fifthsLeft; this.dropsLeft--) this.dropTreasures(beast)
  }

  private dropTreasures({ pos }: Monster) {
    around(pos, TREASURES.length, DROP_DISTANCE).forEach((point, i) => {
      this.addDrop(new Drop(this.world.zones.nextId(), TREASURES[i], this.ground.nearestOpen(point), 0))
    })
  }

  protected handleBossDeath() {
    this.win()
  }

  /** The boxes pay only once, but a player who hunts again keeps what he has picked up. */
  protected override getLeaveMessage(hero: Hero) {
    return this.recordOf(hero).isComplete ? '宝箱已领取过，拾得的财宝归你所有' : super.getLeaveMessage(hero)
  }
}
