import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { LieMoTemplateInfo } from '../../../src/data/templates/LieMoTemplateList'
import {
  lieMoExchangeRequest,
  lieMoExpReply,
  lieMoMatchReply,
  lieMoReply,
} from '../../../src/features/events/eventMessages'
import { getOfferPrice, mostFromDemons } from '../../../src/features/events/eventRules'
import { copies } from '../../content/copies'
import { eventMaps, eventMonsters } from '../../content/eventWorld'
import { items } from '../../content/ids'
import { pay, trade } from '../goods'
import { gainExperience } from '../growth'
import type { Gift } from '../Inventory'
import { keep } from '../keep'
import type { RunRecord } from '../RunRecord'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { lay } from '../world/drops'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.LIEMO_COPYID,
  map: eventMaps.demons,
  size: 4,
  factor: 0.6,
  ease: 0.15,
}
const OFFERS = 3
/** For each level of who slew it. */
const EXPERIENCE = 60

/** What somebody has learned in this run, what he is offered, and how often he had that changed. */
const dealsOf = keep((_record: RunRecord) => ({ experience: 0, refreshes: 0, offerIds: [] as number[] }))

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
  zones.answer(lieMoExchangeRequest, (hero, zone, { offerId }, player) => {
    if (!(zone instanceof DemonHunt)) return
    const row = rowsOf(LieMoTemplateInfo).find(({ id }) => id === offerId)
    if (row && zone.dealsOf(hero).offerIds.includes(offerId)) {
      trade(player, { things: toGifts(row.materialList) }, toGifts(row.productList.slice(0, 1)))
    }
    zone.tellOffers(hero)
  })
  zones.register(ProtocolCodes.LIEMO_AWARD_REFRESH, (hero, zone, _input, player) => {
    if (!(zone instanceof DemonHunt)) return
    const deals = zone.dealsOf(hero)
    if (pay(player, { anyDiamonds: getOfferPrice(deals.refreshes) })) {
      deals.refreshes++
      deals.offerIds = chooseOffers(world)
    }
    zone.tellOffers(hero)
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

class DemonHunt extends EventPlace {
  dealsOf(hero: Hero) {
    return dealsOf(this.recordOf(hero))
  }

  tellExperience(hero: Hero) {
    hero.player?.post(lieMoExpReply, { exp: this.dealsOf(hero).experience })
  }

  tellOffers(hero: Hero) {
    const { refreshes, offerIds } = this.dealsOf(hero)
    hero.player?.post(lieMoReply, { refreshes, offerIds })
  }

  protected override begin(_hero: Hero, record: RunRecord) {
    dealsOf(record).offerIds = chooseOffers(this.world)
  }

  protected override slain(hero: Hero, { row, pos }: Monster) {
    this.score(hero, 1)
    const { player, role } = hero
    if (!player) return
    const isDevil = row.id === eventMonsters.devil.id
    lay(this, [isDevil ? items.devilSoul : items.demonSoul, 1], pos, hero.id)
    const most = mostFromDemons(role.self.xianwei)
    const deals = this.dealsOf(hero)
    const gain = Math.min(most - deals.experience, hero.learnFrom(EXPERIENCE * hero.level))
    deals.experience += gain
    if (gain > 0) gainExperience(player, gain)
    this.tellExperience(hero)
  }

  protected override tellAll() {
    for (const hero of this.company) this.tellOffers(hero)
  }
}
