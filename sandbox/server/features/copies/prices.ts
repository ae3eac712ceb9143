import {
  DIVINE_GENERAL_SECONDS_PER_DIAMOND,
  getEarlyBossPrice,
  PERSONAL_BOSS_SECONDS_PER_DIAMOND,
} from '../../../../src/features/copy/copyRules'
import { copies } from '../../../content/copies'
import { addMoney } from '../../money'
import type { Role } from '../../Role'
import { isOfToday, type RunRecord } from '../../RunRecord'
import { copyBookOf } from './CopyBook'

const { CAILIAO_COPYID, XIANYUAN_COPYID, JIEYI_COPYID, TGXS_COPYID, TONGTIAN_COPYID, YAOTA_COPYID } = copies

/**
 * Copies without a daily limit of entries. Bounties (`TGXS_COPYID`) are among them, since `bounties.ts` counts their
 * entries itself when the boss is beaten.
 */
const unlimitedCopies: readonly number[] = [
  TGXS_COPYID,
  TONGTIAN_COPYID,
  YAOTA_COPYID,
  ...copies.NEWLY_COPYIDLIST,
]
const bossCopies: readonly number[] = [...copies.WORLDBOSSPERSON_IDLIST, ...copies.WORLDBOSSGOD_IDLIST]

/** Whether the copy has a daily limit of entries. */
export const countsEntries = (copyId: number) => !unlimitedCopies.includes(copyId)

/** The price of entering the copy now, in diamonds. Undefined if the role has no entry left today. */
export function priceOf(role: Role, copyId: number) {
  if (bossCopies.includes(copyId)) return priceOfBossFight(role, copyId)
  const entriesLeft = copyBookOf(role).countLeft(copyId)
  if (entriesLeft <= 0) return
  // The price lists are indexed by the number of entries left.
  if (copyId === CAILIAO_COPYID) return copies.CAILIAO_COSTLIST[entriesLeft]
  const isBondCopy = copyId === XIANYUAN_COPYID || copyId === JIEYI_COPYID
  return isBondCopy ? copies.XIANJIE_COSTLIST[entriesLeft] : 0
}

/** A boss can be fought for free when its cooldown is over. Before that, each diamond pays for some seconds of it. */
function priceOfBossFight(role: Role, copyId: number) {
  const book = copyBookOf(role)
  const generalIndex = copies.WORLDBOSSGOD_IDLIST.indexOf(copyId)
  const isGeneral = generalIndex >= 0
  const cooldownEnd = isGeneral ? book.generals[generalIndex].time : book.get(copyId).lastRevertTime
  const secondsPerDiamond = isGeneral
    ? DIVINE_GENERAL_SECONDS_PER_DIAMOND[generalIndex]
    : PERSONAL_BOSS_SECONDS_PER_DIAMOND
  return getEarlyBossPrice(cooldownEnd - role.world.clock.seconds, secondsPerDiamond)
}

/** Fights that are bought during a boss's cooldown have a daily limit. */
export function countBossPurchase(role: Role, copyId: number, count = 1) {
  if (!bossCopies.includes(copyId)) return
  const book = copyBookOf(role)
  if (copies.WORLDBOSSGOD_IDLIST.includes(copyId)) book.divineGeneralPurchasesLeft -= count
  else book.personalBossPurchasesLeft -= count
}

/** A player who has lost his connection before he won anything gets his entry back, and what he has paid for it. */
export function refundEntry(role: Role, record: RunRecord) {
  const { fee } = record
  if (!fee) return
  const { copyId, isCounted, diamonds, boundDiamonds } = fee
  record.fee = null
  addMoney(role, 'diamonds', diamonds)
  addMoney(role, 'boundDiamonds', boundDiamonds)
  // Yesterday's entries came back at midnight.
  if (!isOfToday(role, record)) return
  if (isCounted) copyBookOf(role).returnEntry(copyId)
  if (diamonds + boundDiamonds > 0) countBossPurchase(role, copyId, -1)
}

/** Whether the role may still pay to enter this copy today. */
export function mayBuyEntry(role: Role, copyId: number) {
  if (!bossCopies.includes(copyId)) return true
  const book = copyBookOf(role)
  const isGeneral = copies.WORLDBOSSGOD_IDLIST.includes(copyId)
  return (isGeneral ? book.divineGeneralPurchasesLeft : book.personalBossPurchasesLeft) > 0
}
