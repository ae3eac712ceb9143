import { DayScoreRecord } from '../../../src/features/player/PlayerRecords'
import { filled } from '../../../src/net/wire'
import { countMoney, sendMoney } from '../money'
import type { Role } from '../Role'
import type { World } from '../World'

/** Today and the two days before. */
export const DAYS = 3

/** Money is told again on each new day, since what was paid today begins anew. */
export default function addMoney(world: World) {
  world.ownData.addDaily('MONEY_UPDATE', sendMoney)
  world.day.follow(() => {
    for (const role of world.roles.values()) noteRecharge(role)
  })
}

/** With how much in all each of the last days began, today's first. */
export function noteRecharge(role: Role) {
  const { money } = role.self
  const scores = [countMoney(role, 'recharged'), ...money.chongZhiScore.map(({ score }) => score)]
  money.chongZhiScore = scores.slice(0, DAYS).map((score, i) => filled(DayScoreRecord, { day: i + 1, score }))
}
