import { GENERAL_RATES, getBossPrice, OWN_BOSS_RATE } from '../../../../src/features/copy/copyRules'
import { copies } from '../../../content/copies'
import { addMoney } from '../../money'
import type { Role } from '../../Role'
import { isOfToday, type RunRecord } from '../../RunRecord'
import { bookOf } from './CopyBook'

const { CAILIAO_COPYID, XIANYUAN_COPYID, JIEYI_COPYID, TGXS_COPYID, TONGTIAN_COPYID, YAOTA_COPYID } = copies

/** Who helped with a bounty has done so when it is won. */
const uncounted: readonly number[] = [TGXS_COPYID, TONGTIAN_COPYID, YAOTA_COPYID, ...copies.NEWLY_COPYIDLIST]
const bosses: readonly number[] = [...copies.WORLDBOSSPERSON_IDLIST, ...copies.WORLDBOSSGOD_IDLIST]

/** Whether an entry counts towards those of the day. */
export const isCounted = (copyId: number) => !uncounted.includes(copyId)

/** Diamonds for an entry at this moment; nothing when there is none left. */
export function priceOf(role: Role, copyId: number) {
  const book = bookOf(role)
  const general = copies.WORLDBOSSGOD_IDLIST.indexOf(copyId)
  if (general >= 0) return waitPrice(role, book.generals[general]!.time, GENERAL_RATES[general]!)
  if (copies.WORLDBOSSPERSON_IDLIST.includes(copyId)) {
    return waitPrice(role, book.get(copyId).lastRevertTime, OWN_BOSS_RATE)
  }
  const left = book.countLeft(copyId)
  if (left <= 0) return
  if (copyId === CAILIAO_COPYID) return copies.CAILIAO_COSTLIST[left]
  return [XIANYUAN_COPYID, JIEYI_COPYID].includes(copyId) ? copies.XIANJIE_COSTLIST[left] : 0
}

/** Bosses that are paid for before their time are counted by the day. */
export function takePurchase(role: Role, copyId: number, count = 1) {
  if (!bosses.includes(copyId)) return
  const book = bookOf(role)
  if (copies.WORLDBOSSGOD_IDLIST.includes(copyId)) book.generalPurchases -= count
  else book.personalPurchases -= count
}

/** His line broke before the copy gave him anything: the entry is his again, with what he paid for it. */
export function payBack(role: Role, record: RunRecord) {
  const { fee } = record
  if (!fee) return
  const { copyId, isCounted, diamonds, boundDiamonds } = fee
  record.fee = null
  addMoney(role, 'diamonds', diamonds)
  addMoney(role, 'boundDiamonds', boundDiamonds)
  // Those of yesterday are all back already.
  if (!isOfToday(role, record)) return
  if (isCounted) bookOf(role).returnEntry(copyId)
  if (diamonds + boundDiamonds > 0) takePurchase(role, copyId, -1)
}

export function hasPurchase(role: Role, copyId: number) {
  const { generalPurchases, personalPurchases } = bookOf(role)
  if (!bosses.includes(copyId)) return true
  return (copies.WORLDBOSSGOD_IDLIST.includes(copyId) ? generalPurchases : personalPurchases) > 0
}

function waitPrice({ world }: Role, until: number, rate: number) {
  return getBossPrice(until - world.clock.seconds, rate)
}
