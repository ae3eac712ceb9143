import { RankType } from '../../src/features/shop/rankings'
import type { Role } from './Role'
import type { World } from './World'

/** What a ranking goes by; who has nothing of it has no place. */
export const rankedBy: Partial<Record<number, (role: Role) => number>> = {
  [RankType.xianWei]: role => role.self.combat,
}

/** All who have a place, the best first. */
export function rank({ roles }: World, type: number): readonly Role[] {
  const value = rankedBy[type]
  if (!value) return []
  const better = (one: Role, other: Role) =>
    value(other) - value(one) || other.self.combat - one.self.combat || one.id - other.id
  return [...roles.values()].filter(role => value(role) > 0).sort(better)
}
