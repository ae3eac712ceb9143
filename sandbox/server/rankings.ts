import { RankType } from '../../src/features/rank/rankings'
import type { Role } from './Role'
import type { World } from './World'

/** What a ranking goes by; who has nothing of it has no place. */
export const rankedBy: Partial<Record<number, (role: Role) => number>> = {
  [RankType.xianWei]: role => role.self.combat,
}

/** All who have a place, the best first. */
export function rank({ roles }: World, type: number): readonly Role[] {
  const rate = rankedBy[type]
  if (!rate) return []
  return [...roles.values()]
    .map(role => ({ role, value: rate(role) }))
    .filter(({ value }) => value > 0)
    .sort(
      (one, other) =>
        other.value - one.value ||
        other.role.self.combat - one.role.self.combat ||
        one.role.id - other.role.id,
    )
    .map(({ role }) => role)
}
