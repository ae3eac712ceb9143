import { addToList } from '../../src/data/addToList'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { OwnedFashion } from '../../src/features/growth/FashionItemInfo'
import { filled } from '../../src/net/wire'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import { rowsOf } from './rows'

const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType

/** The types of fashion that are visible on the character. */
export const WORN_FASHIONS: readonly number[] = [
  style_fashion_cloth,
  style_fashion_horse,
  style_fashion_wing,
  style_fashion_pet,
]

/** The stars of each fashion that a role owns, by template id. */
export const wardrobeOf = perOwner((_role: Role) => new Map<number, number>())

export function findFashion(type: number, templateId: number) {
  return rowsOf(FashionTemplateInfo).find(row => row.templateId === templateId && row.type === type)
}

/** A lookup function for rules shared with the client. It returns 0 for fashions that the role does not own. */
export function starLookupOf(role: Role) {
  const stars = wardrobeOf(role)
  return (_type: number, templateId: number) => stars.get(templateId) ?? 0
}

/** The fashions that a role owns, by type. */
export function listFashions(role: Role) {
  const types = new Map<number, OwnedFashion[]>()
  for (const { type, templateId } of rowsOf(FashionTemplateInfo)) {
    const star = wardrobeOf(role).get(templateId)
    if (star) addToList(types, type, filled(OwnedFashion, { templateId, star }))
  }
  return [...types].map(([type, fashions]) => ({ type, fashions }))
}
