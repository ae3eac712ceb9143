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
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { RunRecord } from '../RunRecord'
import { rowsOf } from '../rows'
import { shuffle } from '../shuffle'
import type { World } from '../World'
import { dropItem } from '../world/drops'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { addEvent } from './events/addEvent'
import { EventInstance, type EventRules } from './events/EventInstance'

const rules: EventRules = {
  copyId: copies.LIEMO_COPYID,
  map: eventMaps.demonHunt,
  size: 4,
  monsterStrength: 0.6,
  monsterAttackShare: 0.15,
}
const EXCHANGE_OFFER_COUNT = 3
/** Experience for a kill, times the player's level. */
const EXPERIENCE_PER_LEVEL = 60

const huntProgressOf = perOwner((_record: RunRecord) => ({
  /** The experience gained in this run. */
  experience: 0,
  /** The exchanges on offer. */
  offerIds: [] as number[],
  /** How often the player has bought new offers. */
  refreshes: 0,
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
    if (zone instanceof DemonHunt) zone.exchange(hero, player, offerId)
  })
  zones.register(ProtocolCodes.LIEMO_AWARD_REFRESH, (hero, zone, _input, player) => {
    if (zone instanceof DemonHunt) zone.buyNewOffers(hero, player)
  })
}

function drawOffers({ random }: World) {
  const ids = rowsOf(LieMoTemplateInfo).map(({ id }) => id)
  return shuffle(ids, random).slice(0, EXCHANGE_OFFER_COUNT)
}

const toGifts = (list: readonly number[][]) => list.map(([id, count]): Gift => [id, count])

class DemonHunt extends EventInstance {
  /** Trades souls for the treasure of an offer. */
  exchange(hero: Hero, player: ActivePlayer, offerId: number) {
    const row = rowsOf(LieMoTemplateInfo).find(({ id }) => id === offerId)
    if (row && this.progressOf(hero).offerIds.includes(offerId)) {
      trade(player, { things: toGifts(row.materialList) }, toGifts(row.productList.slice(0, 1)))
    }
    this.sendOffers(hero)
  }

  buyNewOffers(hero: Hero, player: ActivePlayer) {
    const progress = this.progressOf(hero)
    if (pay(player, { anyDiamonds: getOfferRefreshPrice(progress.refreshes) })) {
      progress.refreshes++
      progress.offerIds = drawOffers(this.world)
    }
    this.sendOffers(hero)
  }

  private progressOf(hero: Hero) {
    return huntProgressOf(this.recordOf(hero))
  }

  sendExperience(hero: Hero) {
    hero.player?.post(demonHuntExperienceReply, { exp: this.progressOf(hero).experience })
  }

  private sendOffers(hero: Hero) {
    const { refreshes, offerIds } = this.progressOf(hero)
    hero.player?.post(demonHuntOffersReply, { refreshes, offerIds })
  }

  protected override initRecord(_hero: Hero, record: RunRecord) {
    huntProgressOf(record).offerIds = drawOffers(this.world)
  }

  protected override handleKill(hero: Hero, { row, pos }: Monster) {
    this.addScore(hero, 1)
    if (!hero.player) return
    const soul = row.id === eventMonsters.devil.id ? items.devilSoul : items.demonSoul
    dropItem(this, [soul, 1], pos, hero.id)
    this.giveExperience(hero, hero.player)
  }

  /** The experience from a run is limited. */
  private giveExperience(hero: Hero, player: ActivePlayer) {
    const progress = this.progressOf(hero)
    const left = getMaxDemonHuntExperience(hero.role.self.xianwei) - progress.experience
    const gain = Math.min(left, hero.withExperienceBonus(EXPERIENCE_PER_LEVEL * hero.level))
    progress.experience += gain
    if (gain > 0) gainExperience(player, gain)
    this.sendExperience(hero)
  }

  protected override sendStateToAll() {
    for (const hero of this.participants) this.sendOffers(hero)
  }
}
