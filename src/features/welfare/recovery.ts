import type { ResRecoverTemplateInfo } from '../../data/templates/ResRecoverTemplateList'

/** The kinds of money with which a player can recover the missed rewards of the day before. */
export const RecoveryMoney = { diamonds: 2, copper: 3 } as const

/** A player with this many activity points has missed no rewards. */
const FULL_ACTIVITY = 140
/** This part of the rewards can be recovered in any case. */
const MIN_RECOVERED_PART = 0.1
/** Keeps `Math.ceil` from rounding up a whole number that has a rounding error. */
const ROUNDING_ERROR = 0.00001

/**
 * The missed rewards of a day, and the price of recovering them. Both are lower if the player was more active. `money` is
 * one of `RecoveryMoney`: for copper only a part of the rewards is recovered.
 */
export function getRecovery(row: ResRecoverTemplateInfo, activity: number, money: number) {
  const isForDiamonds = money === RecoveryMoney.diamonds
  const fullPrice = isForDiamonds ? row.goldFee : row.copperFee
  const percent = isForDiamonds ? row.goldPrecent : row.copperPrecent
  const missedPart = Math.max(0, FULL_ACTIVITY - activity) / FULL_ACTIVITY + MIN_RECOVERED_PART
  const countRecovered = (count: number) => Math.ceil((count * missedPart * percent) / 100 - ROUNDING_ERROR)
  return {
    price: Math.ceil(fullPrice * missedPart),
    experience: countRecovered(row.exp),
    rewards: row.awardList.map(([id = 0, count = 0]) => [id, countRecovered(count)] as const),
  }
}
