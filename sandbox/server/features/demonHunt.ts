import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { LieMoTemplateInfo } from '../../../src/data/templates/LieMoTemplateList'
import {
  lieMoExchangeRequest,
  lieMoExpReply,
  lieMoMatchReply,
  lieMoReply,
} from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps, eventMonsters } from '../../content/eventWorld'
import { items } from '../../content/ids'
import { pay, trade } from '../goods'
import { gainExperience } from '../growth'
import type { Gift } from '../Inventory'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { lay } from '../world/drops'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.LIEMO_COPYID,
  eventIds: [TimedEvent.demonHunt],
  map: eventMaps.demons,
  size: 4,
  factor: 0.6,
}
const OFFERS = 3
/** What the client says is the most for the immortal ranks: so much, and more with each. */
const MOST_EXPERIENCE = { first: 600_000, more: 100_000 }
/** For each level of who slew it. */
const EXPERIENCE = 60

/** What somebody is offered in this run, and how often he had it changed. */
const bargainsOf = keep((_role: Role) => ({ refreshes: 0, offerIds: [] as number[] }))

/** Demons and devils leave souls, which are exchanged for treasures. */
export default function addDemonHunt(world: World) {
  addEvent(world, {
    rules,
    make: hero => new DemonHunt(hero, rules),
    match: {
      start: ProtocolCodes.LIEMO_MATCH_BEGIN,
      cancel: ProtocolCodes.LIEMO_QUIT_MATCH,
      answer: lieMoMatchReply,
    },
  })
  const { zones } = world
  zones.register(ProtocolCodes.LIEMO_EXP_UPDATE, (hero, zone) => {
    if (zone instanceof DemonHunt) zone.tellExperience(hero)
  })
  zones.answer(lieMoExchangeRequest, (_hero, zone, { offerId }, player) => {
    if (!(zone instanceof DemonHunt)) return
    const row = rowsOf(LieMoTemplateInfo).find(({ id }) => id === offerId)
    if (row && bargainsOf(player.role).offerIds.includes(offerId)) {
      trade(player, { things: toGifts(row.materialList) }, toGifts(row.productList.slice(0, 1)))
    }
    tellOffers(player)
  })
  zones.register(ProtocolCodes.LIEMO_AWARD_REFRESH, (_hero, zone, _input, player) => {
    if (!(zone instanceof DemonHunt)) return
    const bargains = bargainsOf(player.role)
    if (pay(player, { anyDiamonds: Math.min((bargains.refreshes + 1) * 2, 10) })) {
      bargains.refreshes++
      bargains.offerIds = chooseOffers(world)
    }
    tellOffers(player)
  })
}

function chooseOffers({ chance }: World) {
  const ids = rowsOf(LieMoTemplateInfo).map(({ id }) => ({ id, order: chance() }))
  return ids
    .sort((one, other) => one.order - other.order)
    .slice(0, OFFERS)
    .map(({ id }) => id)
}

const toGifts = (list: readonly number[][]) => list.map(([id, count]): Gift => [id!, count!])

function tellOffers(player: Playing) {
  player.post(lieMoReply, { ...bargainsOf(player.role) })
}

class DemonHunt extends EventPlace {
  private readonly experience = new Map<Hero, number>()

  tellExperience(hero: Hero) {
    hero.player?.post(lieMoExpReply, { exp: this.experience.get(hero) ?? 0 })
  }

  protected override seat(hero: Hero) {
    Object.assign(bargainsOf(hero.role), { refreshes: 0, offerIds: chooseOffers(this.world) })
    super.seat(hero)
  }

  protected override slain(hero: Hero, { row, pos }: Monster) {
    this.score(hero, 1)
    const { player, role } = hero
    if (!player) return
    const isDevil = row.id === eventMonsters.devil.id
    lay(this, [isDevil ? items.devilSoul : items.demonSoul, 1], pos, hero.id)
    const most = MOST_EXPERIENCE.first + MOST_EXPERIENCE.more * Math.max(0, role.self.xianwei - 1)
    const before = this.experience.get(hero) ?? 0
    const gain = Math.min(most - before, EXPERIENCE * hero.level)
    this.experience.set(hero, before + gain)
    if (gain > 0) gainExperience(player, gain)
    this.tellExperience(hero)
  }

  protected override tellAll() {
    for (const { player } of this.company) if (player) tellOffers(player)
  }
}
