import { AwardType } from '../../../../src/data/templates/AwardTemplateList'
import type { GodBossState } from '../../../../src/features/copy/CopyResets'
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
import { awardsFor, findBossAward } from './awards'
import { BossTrial } from './BossTrial'
import { Climb, limitByCombatPower } from './Climb'
import { copyBookOf, findCopy } from './CopyBook'
import { FairyGuard } from './FairyGuard'
import { nextRespawn } from './generals'
import { findRefusal } from './mayEnter'
import { countBossPurchase, countsEntries, mayBuyEntry, priceOf } from './prices'
import { Story } from './Story'
import { sendCopyProgress, sendEntries, sendPersonalBosses, sendResets } from './updates'

const { TONGTIAN_COPYID, YAOTA_COPYID, XIUXIAN_COPYID, SHOUHU_COPYID, CAILIAO_COPYID } = copies
const towers: readonly number[] = [TONGTIAN_COPYID, YAOTA_COPYID]

/** Strength of the monsters in the first and the last mission, compared with the player. */
const CULTIVATION_MONSTER_STRENGTH = { easiest: 0.3, hardest: 8 }
const DEFAULT_MONSTER_STRENGTH = { easiest: 0.4, hardest: 1 }
const MAX_MISSION_STARS = 3
/** A victory gives three stars, minus one for each of these times that it exceeds. */
const STAR_LIMITS_SECONDS = [60, 90]

/** Lets a player into a copy if he may enter and can pay for it. Missions count from 0. */
export function enterCopy(player: ActivePlayer, askedMission: number, copyId: number) {
  const { hero, role } = player
  const mission = chooseMission(role, copyId, askedMission)
  const refusal = findRefusal(role, copyId, mission)
  if (refusal) return refuseEntry(player, refusal)
  const price = priceOf(role, copyId) ?? 0
  // Bound diamonds are spent first.
  const boundDiamonds = Math.min(price, countMoney(role, 'boundDiamonds'))
  if (price > 0) {
    if (!mayBuyEntry(role, copyId)) return refuseEntry(player, '付费次数已用完')
    if (!pay(player, { anyDiamonds: price })) return refuseEntry(player)
    countBossPurchase(role, copyId)
  }
  const instance = findLostInstance(role, copyId) ?? makeInstance(hero, copyId, mission)
  admitHeroes(instance, [hero], { boundDiamonds, diamonds: price - boundDiamonds })
}

/** Takes heroes into a copy. Each player uses up an entry, if the copy has a daily limit. */
export function admitHeroes(
  instance: CopyInstance,
  heroes: readonly Hero[],
  paid: Pick<Fee, 'diamonds' | 'boundDiamonds'> = { diamonds: 0, boundDiamonds: 0 },
) {
  const { copyId } = instance
  const isLimited = countsEntries(copyId)
  for (const hero of heroes) {
    const { player, role } = hero
    const isCounted = isLimited && player !== undefined && copyBookOf(role).addEntry(copyId)
    instance.admit(hero, { entries: isLimited ? 1 : 0 })
    instance.recordOf(hero).fee = { copyId, isCounted, ...paid }
    if (!player || !isLimited) continue
    sendEntries(player, copyId)
    if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) sendPersonalBosses(player)
    if (copies.WORLDBOSSGOD_IDLIST.includes(copyId)) sendResets(player)
  }
}

/** In some copies the player cannot choose the mission: his progress, the weekday or his immortal rank decides. */
function chooseMission(role: Role, copyId: number, askedMission: number) {
  if (towers.includes(copyId)) return copyBookOf(role).countDoneToday(copyId)
  if (copyId === CAILIAO_COPYID) return role.world.calendar.weekDay() - 1
  if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) return Math.max(1, role.self.xianwei) - 1
  return askedMission
}

function makeInstance(hero: Hero, copyId: number, missionIndex: number): CopyInstance {
  if (towers.includes(copyId)) return new Climb(hero, copyId)
  if (copyId === SHOUHU_COPYID) return new FairyGuard([hero])
  if (copies.NEWLY_COPYIDLIST.includes(copyId)) return new Story(hero, copyId)
  const general = copyBookOf(hero.role).generals.find(each => each.copyId === copyId)
  return general ? makeGeneralTrial(hero, general) : makeBossTrial(hero, copyId, missionIndex)
}

function makeBossTrial(hero: Hero, copyId: number, missionIndex: number) {
  const mission = findCopy(copyId).missions[missionIndex]
  return new BossTrial([hero], copyId, mission, {
    bossId: mission.bossId,
    factor: chooseFactor(hero, copyId, missionIndex),
    awardsOf: ({ role }) => awardsFor(role, copyId, mission),
    stageOf: () => missionIndex + 1,
    onWon({ player }, seconds) {
      if (copyId === XIUXIAN_COPYID && player) rateVictory(player, missionIndex, seconds)
    },
  })
}

/** A general's copy has one mission. After a victory the general can be fought for free when he respawns. */
function makeGeneralTrial(hero: Hero, general: GodBossState) {
  const { copyId, monsterId } = general
  return new BossTrial([hero], copyId, findCopy(copyId).missions[0], {
    bossId: monsterId,
    factor: chooseFactor(hero, copyId, 0),
    awardsOf: () => findBossAward(AwardType.general, monsterId),
    onWon({ role, player }) {
      general.time = nextRespawn(role.world)
      if (player) sendResets(player)
    },
  })
}

/** How strong the monsters of a mission are, compared with the player. */
function chooseFactor(hero: Hero, copyId: number, missionIndex: number) {
  const { missions } = findCopy(copyId)
  const isCultivationCopy = copyId === XIUXIAN_COPYID
  const { easiest, hardest } = isCultivationCopy ? CULTIVATION_MONSTER_STRENGTH : DEFAULT_MONSTER_STRENGTH
  // The missions of the material copy are weekdays, all equally hard.
  const progress = copyId === CAILIAO_COPYID ? 0 : missionIndex / Math.max(1, missions.length - 1)
  const factor = easiest + (hardest - easiest) * progress ** 2
  return isCultivationCopy ? limitByCombatPower(hero, missions[missionIndex], factor) : factor
}

/** Gives stars for a victory in the cultivation copy, which unlocks the next mission. */
function rateVictory(player: ActivePlayer, missionIndex: number, seconds: number) {
  const book = copyBookOf(player.role)
  const { id } = findCopy(XIUXIAN_COPYID).missions[missionIndex]
  const stars = MAX_MISSION_STARS - STAR_LIMITS_SECONDS.filter(time => seconds >= time).length
  book.stars.set(id, Math.max(stars, book.stars.get(id) ?? 0))
  const isFirstVictory = missionIndex >= book.countDoneEver(XIUXIAN_COPYID)
  if (isFirstVictory) book.setWonMissions(XIUXIAN_COPYID, missionIndex + 1)
  sendCopyProgress(player, [XIUXIAN_COPYID])
  player.post(starsReply, { stars })
}
