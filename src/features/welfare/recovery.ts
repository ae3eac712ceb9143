import type { ResRecoverTemplateInfo } from '../../data/templates/ResRecoverTemplateList'

/** With these two the day before can be paid for. */
export const RecoveryMoney = { diamonds: 2, copper: 3 } as const

/** Whoever has so many activity points has missed nothing. */
const FULL_ACTIVITY = 140
/** Nobody gets less than this part. */
const LEAST = 0.1
/** Keeps a whole number whole that the calculation left a little above it. */
const TRIFLE = 0.00001

/** What a missed day gives back, and its price: the more active the player was, the less. */
export function getRecovery(row: ResRecoverTemplateInfo, activity: number, money: number) {
  const isDiamonds = money === RecoveryMoney.diamonds
  const percent = isDiamonds ? row.goldPrecent : row.copperPrecent
  const part = Math.max(0, FULL_ACTIVITY - activity) / FULL_ACTIVITY + LEAST
  const share = (count: number) => Math.ceil((count * part * percent) / 100 - TRIFLE)
  return {
    price: Math.ceil((isDiamonds ? row.goldFee : row.copperFee) * part),
    experience: share(row.exp),
    things: row.awardList.map(([id = 0, count = 0]) => [id, share(count)] as const),
  }
}
