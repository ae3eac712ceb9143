import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'

/** Sorts owned fashions first, by their stars, and then the others by the combat power of their first star. */
export function sortFashions(
  templates: readonly FashionTemplateInfo[],
  starOf: (template: FashionTemplateInfo) => number,
) {
  const firstStarFight = ({ stars }: FashionTemplateInfo) => stars.get(1)?.fightValue ?? 0
  return templates.toSorted(
    (one, other) => starOf(other) - starOf(one) || firstStarFight(other) - firstStarFight(one),
  )
}
