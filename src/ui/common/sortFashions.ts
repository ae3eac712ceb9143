import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'

/** What somebody owns comes first, the furthest before the others; the rest by what its first star is worth. */
export function sortFashions(
  templates: readonly FashionTemplateInfo[],
  starOf: (template: FashionTemplateInfo) => number,
) {
  const fightOf = ({ stars }: FashionTemplateInfo) => stars.get(1)?.fightValue ?? 0
  return templates.toSorted((one, other) => starOf(other) - starOf(one) || fightOf(other) - fightOf(one))
}
