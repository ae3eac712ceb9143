import { DayScoreRecord } from '../../../src/features/player/PlayerRecords'
import { filled } from '../../../src/net/wire'
import { countMoney, sendMoney } from '../money'
import type { Role } from '../Role'
import type { World } from '../World'

/** A role's total payments are recorded at the beginning of each day, and kept for this many days. */
export const RECORDED_DAYS = 3

/** Money is sent again on each new day, since the sum that was paid today begins at 0. */
export default function addMoney(world: World) {
  world.loginData.addDaily('MONEY_UPDATE', sendMoney)
  world.dayEnded.listen(() => {
    for (const role of world.roles.values()) recordTotalPayments(role)
  })
}

/** Records what the role has paid in total before the day that now begins. The latest day comes first. */
export function recordTotalPayments(role: Role) {
  const { money } = role.self
  const scores = [countMoney(role, 'recharged'), ...money.chongZhiScore.map(({ score }) => score)]
  money.chongZhiScore = scores
    .slice(0, RECORDED_DAYS)
    .map((score, i) => filled(DayScoreRecord, { day: i + 1, score }))
}
