import { starsReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { pay } from '../../goods'
import { countMoney } from '../../money'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import { type Fee, findLostPlace } from '../../RunRecord'
import type { Hero } from '../../world/Hero'
import type { Place } from '../../world/Place'
import { refuseCopy } from '../../world/travel'
import { AwardType, awardsFor, findAward } from './awards'
import { BossTrial } from './BossTrial'
import { Climb, easeFor } from './Climb'
import { bookOf, findCopy } from './CopyBook'
import { FairyGuard } from './FairyGuard'
import { nextReturn } from './generals'
import { findRefusal } from './mayEnter'
import { hasPurchase, isCounted, priceOf, takePurchase } from './prices'
import { Story } from './Story'
import { tellEntries, tellPersonal, tellResets, tellStandings } from './tell'

const { TONGTIAN_COPYID, YAOTA_COPYID, XIUXIAN_COPYID, SHOUHU_COPYID, CAILIAO_COPYID } = copies
const towers: readonly number[] = [TONGTIAN_COPYID, YAOTA_COPYID]

/** How hard the first and the last mission are; others ask for more with every rank. */
const ROAD = { easiest: 0.3, hardest: 8 }
const OTHERS = { easiest: 0.4, hardest: 1 }
/** Seconds after which a star is lost. */
const STAR_TIMES = [60, 90]

/** Leads one into a copy, if he may and can pay for it. */
export function enterCopy(player: Playing, asked: number, copyId: number) {
  const { hero, role } = player
  const index = chooseMission(role, copyId, asked)
  const refusal = findRefusal(role, copyId, index)
  if (refusal) return refuseCopy(player, refusal)
  const price = priceOf(role, copyId) ?? 0
  // They are taken first.
  const boundDiamonds = Math.min(price, countMoney(role, 'boundDiamonds'))
  if (price > 0) {
    if (!hasPurchase(role, copyId)) return refuseCopy(player, '付费次数已用完')
    if (!pay(player, { anyDiamonds: price })) return refuseCopy(player)
    takePurchase(role, copyId)
  }
  const place = findLostPlace(role, copyId) ?? makePlace(hero, copyId, index)
  lead(place, [hero], { boundDiamonds, diamonds: price - boundDiamonds })
}

/** Together, with an entry for each of them where they are counted. */
export function lead(
  place: Place,
  heroes: readonly Hero[],
  paid: Pick<Fee, 'diamonds' | 'boundDiamonds'> = { diamonds: 0, boundDiamonds: 0 },
) {
  const { copyId } = place
  for (const hero of heroes) {
    const { player, role } = hero
    const entries = isCounted(copyId) ? 1 : 0
    const isAdded = entries > 0 && player !== undefined && bookOf(role).addEntry(copyId)
    place.admit(hero, { entries })
    place.recordOf(hero).fee = { copyId, isCounted: isAdded, ...paid }
    if (!player || !entries) continue
    tellEntries(player, copyId)
    if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) tellPersonal(player)
    if (copies.WORLDBOSSGOD_IDLIST.includes(copyId)) tellResets(player)
  }
}

/** Some copies have one mission for him today, whatever he asked for. */
function chooseMission(role: Role, copyId: number, asked: number) {
  if (towers.includes(copyId)) return bookOf(role).countDone(copyId, 'todayMaxMission')
  if (copyId === CAILIAO_COPYID) return role.world.calendar.weekDay() - 1
  if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) return Math.max(1, role.self.xianwei) - 1
  return asked
}

function makePlace(hero: Hero, copyId: number, index: number): Place {
  if (towers.includes(copyId)) return new Climb(hero, copyId)
  if (copyId === SHOUHU_COPYID) return new FairyGuard([hero])
  if (copies.NEWLY_COPYIDLIST.includes(copyId)) return new Story(hero, copyId)
  const { missions } = findCopy(copyId)
  const mission = missions[index]!
  const { easiest, hardest } = copyId === XIUXIAN_COPYID ? ROAD : OTHERS
  // The missions of the materials are the days of the week.
  const way = copyId === CAILIAO_COPYID ? 0 : index / Math.max(1, missions.length - 1)
  const steepness = easiest + (hardest - easiest) * way ** 2
  const factor = copyId === XIUXIAN_COPYID ? easeFor(hero, mission, steepness) : steepness
  const general = bookOf(hero.role).generals.find(each => each.copyId === copyId)
  const bossId = general?.monsterId ?? mission.bossId
  return new BossTrial([hero], copyId, mission, {
    factor,
    bossId,
    awardsOf: ({ role }) =>
      general ? findAward(AwardType.general, bossId) : awardsFor(role, copyId, mission),
    stageOf: () => index + 1,
    won({ role, player }, seconds) {
      if (general) general.time = nextReturn(role.world)
      if (general && player) tellResets(player)
      if (copyId === XIUXIAN_COPYID && player) rateRoad(player, index, seconds)
    },
  })
}

function rateRoad(player: Playing, index: number, seconds: number) {
  const book = bookOf(player.role)
  const { id } = findCopy(XIUXIAN_COPYID).missions[index]!
  const stars = 3 - STAR_TIMES.filter(time => seconds >= time).length
  book.stars.set(id, Math.max(stars, book.stars.get(id) ?? 0))
  if (index >= book.countDone(XIUXIAN_COPYID, 'maxMission')) book.setDone(XIUXIAN_COPYID, index + 1)
  tellStandings(player, [XIUXIAN_COPYID])
  player.post(starsReply, { stars })
}
