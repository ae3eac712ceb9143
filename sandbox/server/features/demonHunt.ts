import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { LieMoTemplateInfo } from '../../../src/data/templates/LieMoTemplateList'
import {
  demonHuntExchangeRequest,
  demonHuntExperienceReply,
  demonHuntMatchReply,
  demonHuntOffersReply,
} from '../../../src/features/events/eventMessages'
import { getMaxDemonHuntExperience, getOfferRefreshPrice } from '../../../src/features/events/eventRules'
import { copies } from '../../content/copies'
import { eventMaps, eventMonsters } from '../../content/eventWorld'
import { items } from '../../content/ids'
import { pay, trade } from '../goods'
import { gainExperience } from '../growth'
import type { Gift } from '../Inventory'
import { perOwner } from '../perOwner'
import type { RunRecord } from '../RunRecord'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { dropItem } from '../world/drops'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.LIEMO_COPYID,
  map: eventMaps.demons,
  size: 4,
  factor: 0.6,
  attackShare: 0.15,
}
const OFFER_COUNT = 3
/** Experience for a kill, times the player's level. */
const EXPERIENCE_PER_LEVEL = 60

/** In this run: the experience gained, the exchanges on offer, and how often the player has renewed them. */
const exchangesOf = perOwner((_record: RunRecord) => ({
  experience: 0,
  refreshes: 0,
  offerIds: [] as number[],
}))

/** A timed event: demons and devils leave souls, which are exchanged for treasures. */
export default function addDemonHunt(world: World) {
  addEvent(world, {
    rules,
    make: hero => new DemonHunt(hero, rules),
    match: {
      start: ProtocolCodes.LIEMO_MATCH_BEGIN,
      cancel: ProtocolCodes.LIEMO_QUIT_MATCH,
      answer: demonHuntMatchReply,
    },
  })
  const { zones } = world
  zones.register(ProtocolCodes.LIEMO_EXP_UPDATE, (hero, zone) => {
    if (zone instanceof DemonHunt) zone.sendExperience(hero)
  })
  zones.answer(demonHuntExchangeRequest, (hero, zone, { offerId }, player) => {
    if (!(zone instanceof DemonHunt)) return
    const row = rowsOf(LieMoTemplateInfo).find(({ id }) => id === offerId)
    if (row && zone.exchangesOf(hero).offerIds.includes(offerId)) {
      trade(player, { things: toGifts(row.materialList) }, toGifts(row.productList.slice(0, 1)))
    }
    zone.sendOffers(hero)
  })
  zones.register(ProtocolCodes.LIEMO_AWARD_REFRESH, (hero, zone, _input, player) => {
    if (!(zone instanceof DemonHunt)) return
    const exchanges = zone.exchangesOf(hero)
    if (pay(player, { anyDiamonds: getOfferRefreshPrice(exchanges.refreshes) })) {
      exchanges.refreshes++
      exchanges.offerIds = chooseOffers(world)
    }
    zone.sendOffers(hero)
  })
}

function chooseOffers({ random }: World) {
  const ids = rowsOf(LieMoTemplateInfo).map(({ id }) => ({ id, order: random() }))
  return ids
    .sort((one, other) => one.order - other.order)
    .slice(0, OFFER_COUNT)
    .map(({ id }) => id)
}

const toGifts = (list: readonly number[][]) => list.map(([id, count]): Gift => [id!, count!])

class DemonHunt extends EventPlace {
  exchangesOf(hero: Hero) {
    return exchangesOf(this.recordOf(hero))
  }

  sendExperience(hero: Hero) {
    hero.player?.post(demonHuntExperienceReply, { exp: this.exchangesOf(hero).experience })
  }

  sendOffers(hero: Hero) {
    const { refreshes, offerIds } = this.exchangesOf(hero)
    hero.player?.post(demonHuntOffersReply, { refreshes, offerIds })
  }

  protected override initRecord(_hero: Hero, record: RunRecord) {
    exchangesOf(record).offerIds = chooseOffers(this.world)
  }

  protected override handleKill(hero: Hero, { row, pos }: Monster) {
    this.addScore(hero, 1)
    const { player, role } = hero
    if (!player) return
    const isDevil = row.id === eventMonsters.devil.id
    dropItem(this, [isDevil ? items.devilSoul : items.demonSoul, 1], pos, hero.id)
    const most = getMaxDemonHuntExperience(role.self.xianwei)
    const exchanges = this.exchangesOf(hero)
    const gain = Math.min(
      most - exchanges.experience,
      hero.withExperienceBonus(EXPERIENCE_PER_LEVEL * hero.level),
    )
    exchanges.experience += gain
    if (gain > 0) gainExperience(player, gain)
    this.sendExperience(hero)
  }

  protected override tellAll() {
    for (const hero of this.participants) this.sendOffers(hero)
  }
}
