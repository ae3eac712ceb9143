import { RankType } from '../../src/features/rank/rankings'
import type { Role } from './Role'
import type { World } from './World'

/** The value by which each ranking is sorted. Roles with 0 are left out. */
export const rankedBy: Partial<Record<number, (role: Role) => number>> = {
  [RankType.xianWei]: role => role.self.combat,
}

/** The roles in a ranking, the best first. */
export function listRanking({ roles }: World, type: number): readonly Role[] {
  const getValue = rankedBy[type]
  if (!getValue) return []
  return [...roles.values()]
    .map(role => ({ role, value: getValue(role) }))
    .filter(({ value }) => value > 0)
    .sort(
      (one, other) =>
        other.value - one.value ||
        other.role.self.combat - one.role.self.combat ||
        one.role.id - other.role.id,
    )
    .map(({ role }) => role)
}
