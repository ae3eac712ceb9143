import type { ResRecoverTemplateInfo } from '../../data/templates/ResRecoverTemplateList'

/** The kinds of money with which a player can recover the missed rewards of the day before. */
export const RecoveryMoney = { diamonds: 2, copper: 3 } as const

/** A player with this many activity points has missed no rewards. */
const FULL_ACTIVITY_POINTS = 140
/** Added to the missed part of the rewards, so that every player can recover something. */
const MIN_RECOVERED_PART = 0.1
/** Keeps `Math.ceil` from rounding up a whole number that has a rounding error. */
const MAX_ROUNDING_ERROR = 0.00001

/**
 * The rewards that a player can recover for a missed day, and their price. Both are lower if he was more active.
 * `money` is one of `RecoveryMoney`: copper recovers only a part of what diamonds do.
 */
export function getRecovery(row: ResRecoverTemplateInfo, activity: number, money: number) {
  const isForDiamonds = money === RecoveryMoney.diamonds
  const fullPrice = isForDiamonds ? row.goldFee : row.copperFee
  const percent = isForDiamonds ? row.goldPrecent : row.copperPrecent
  const missedPart = Math.max(0, FULL_ACTIVITY_POINTS - activity) / FULL_ACTIVITY_POINTS + MIN_RECOVERED_PART
  const countRecovered = (count: number) =>
    Math.ceil((count * missedPart * percent) / 100 - MAX_ROUNDING_ERROR)
  return {
    price: Math.ceil(fullPrice * missedPart),
    experience: countRecovered(row.exp),
    rewards: row.awardList.map(([id = 0, count = 0]) => [id, countRecovered(count)] as const),
  }
}
