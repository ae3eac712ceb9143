import { starsReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { pay } from '../../goods'
import { countMoney } from '../../money'
import type { ActivePlayer } from '../../Player'
import type { Role } from '../../Role'
import { type Fee, findLostInstance } from '../../RunRecord'
import type { CopyInstance } from '../../world/CopyInstance'
import type { Hero } from '../../world/Hero'
import { refuseEntry } from '../../world/travel'
import { AwardType, awardsFor, findBossAward } from './awards'
import { BossTrial } from './BossTrial'
import { Climb, limitFactor } from './Climb'
import { copyBookOf, findCopy } from './CopyBook'
import { FairyGuard } from './FairyGuard'
import { nextRespawn } from './generals'
import { findRefusal } from './mayEnter'
import { countPurchase, hasPurchaseLeft, isCounted, priceOf } from './prices'
import { Story } from './Story'
import { sendCopyProgress, sendEntries, sendPersonalBosses, sendResets } from './updates'

const { TONGTIAN_COPYID, YAOTA_COPYID, XIUXIAN_COPYID, SHOUHU_COPYID, CAILIAO_COPYID } = copies
const towers: readonly number[] = [TONGTIAN_COPYID, YAOTA_COPYID]

/** Strength of the first and the last mission, on the road of cultivation and in other copies. */
const ROAD = { easiest: 0.3, hardest: 8 }
const OTHER_COPIES = { easiest: 0.4, hardest: 1 }
/** A victory loses a star at each of these times, in seconds. */
const STAR_TIMES = [60, 90]

/** Lets a player into a copy if he may enter and can pay for it. */
export function enterCopy(player: ActivePlayer, asked: number, copyId: number) {
  const { hero, role } = player
  const index = chooseMission(role, copyId, asked)
  const refusal = findRefusal(role, copyId, index)
  if (refusal) return refuseEntry(player, refusal)
  const price = priceOf(role, copyId) ?? 0
  // Bound diamonds are spent first.
  const boundDiamonds = Math.min(price, countMoney(role, 'boundDiamonds'))
  if (price > 0) {
    if (!hasPurchaseLeft(role, copyId)) return refuseEntry(player, '付费次数已用完')
    if (!pay(player, { anyDiamonds: price })) return refuseEntry(player)
    countPurchase(role, copyId)
  }
  const place = findLostInstance(role, copyId) ?? makePlace(hero, copyId, index)
  admitHeroes(place, [hero], { boundDiamonds, diamonds: price - boundDiamonds })
}

/** Admits heroes to a copy. It costs each an entry, if entries are counted there. */
export function admitHeroes(
  place: CopyInstance,
  heroes: readonly Hero[],
  paid: Pick<Fee, 'diamonds' | 'boundDiamonds'> = { diamonds: 0, boundDiamonds: 0 },
) {
  const { copyId } = place
  for (const hero of heroes) {
    const { player, role } = hero
    const entries = isCounted(copyId) ? 1 : 0
    const isAdded = entries > 0 && player !== undefined && copyBookOf(role).addEntry(copyId)
    place.admit(hero, { entries })
    place.recordOf(hero).fee = { copyId, isCounted: isAdded, ...paid }
    if (!player || !entries) continue
    sendEntries(player, copyId)
    if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) sendPersonalBosses(player)
    if (copies.WORLDBOSSGOD_IDLIST.includes(copyId)) sendResets(player)
  }
}

/** In some copies the player's progress, the weekday or his immortal rank decides, whatever he has asked for. */
function chooseMission(role: Role, copyId: number, asked: number) {
  if (towers.includes(copyId)) return copyBookOf(role).countDone(copyId, 'todayMaxMission')
  if (copyId === CAILIAO_COPYID) return role.world.calendar.weekDay() - 1
  if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) return Math.max(1, role.self.xianwei) - 1
  return asked
}

function makePlace(hero: Hero, copyId: number, index: number): CopyInstance {
  if (towers.includes(copyId)) return new Climb(hero, copyId)
  if (copyId === SHOUHU_COPYID) return new FairyGuard([hero])
  if (copies.NEWLY_COPYIDLIST.includes(copyId)) return new Story(hero, copyId)
  const mission = findCopy(copyId).missions[index]!
  const general = copyBookOf(hero.role).generals.find(each => each.copyId === copyId)
  const bossId = general?.monsterId ?? mission.bossId
  return new BossTrial([hero], copyId, mission, {
    factor: chooseFactor(hero, copyId, index),
    bossId,
    awardsOf: ({ role }) =>
      general ? findBossAward(AwardType.general, bossId) : awardsFor(role, copyId, mission),
    stageOf: () => index + 1,
    won({ role, player }, seconds) {
      if (general) general.time = nextRespawn(role.world)
      if (general && player) sendResets(player)
      if (copyId === XIUXIAN_COPYID && player) rateVictory(player, index, seconds)
    },
  })
}

/** How strong the monsters of a mission are, compared with the player. */
function chooseFactor(hero: Hero, copyId: number, index: number) {
  const { missions } = findCopy(copyId)
  const isRoad = copyId === XIUXIAN_COPYID
  const { easiest, hardest } = isRoad ? ROAD : OTHER_COPIES
  // The missions of the material copy are weekdays, all equally hard.
  const progress = copyId === CAILIAO_COPYID ? 0 : index / Math.max(1, missions.length - 1)
  const factor = easiest + (hardest - easiest) * progress ** 2
  return isRoad ? limitFactor(hero, missions[index]!, factor) : factor
}

function rateVictory(player: ActivePlayer, index: number, seconds: number) {
  const book = copyBookOf(player.role)
  const { id } = findCopy(XIUXIAN_COPYID).missions[index]!
  const stars = 3 - STAR_TIMES.filter(time => seconds >= time).length
  book.stars.set(id, Math.max(stars, book.stars.get(id) ?? 0))
  if (index >= book.countDone(XIUXIAN_COPYID, 'maxMission')) book.setDone(XIUXIAN_COPYID, index + 1)
  sendCopyProgress(player, [XIUXIAN_COPYID])
  player.post(starsReply, { stars })
}
