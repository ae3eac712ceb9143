import { DayScoreRecord } from '../../../src/features/player/PlayerRecords'
import { filled } from '../../../src/net/wire'
import { countMoney, sendMoney } from '../money'
import type { Role } from '../Role'
import type { World } from '../World'

/** Days whose payments are noted: today and the two before. */
export const DAYS = 3

/** Money is sent again on each new day, since the sum that was paid today begins at 0. */
export default function addMoney(world: World) {
  world.loginData.addDaily('MONEY_UPDATE', sendMoney)
  world.dayEnded.listen(() => {
    for (const role of world.roles.values()) noteRecharge(role)
  })
}

/** Notes how much had been paid in all when each of the last days began, today's first. */
export function noteRecharge(role: Role) {
  const { money } = role.self
  const scores = [countMoney(role, 'recharged'), ...money.chongZhiScore.map(({ score }) => score)]
  money.chongZhiScore = scores.slice(0, DAYS).map((score, i) => filled(DayScoreRecord, { day: i + 1, score }))
}
