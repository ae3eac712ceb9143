import { CommonStaticType } from '../../src/data/CommonStaticType'
import { fileUnder } from '../../src/data/fileUnder'
import { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { OwnedFashion } from '../../src/features/growth/FashionItemInfo'
import { filled } from '../../src/net/wire'
import { keep } from './keep'
import type { Role } from './Role'
import { rowsOf } from './rows'

const { style_fashion_cloth, style_fashion_horse, style_fashion_wing, style_fashion_pet } = CommonStaticType

/** Fashions that are worn: a figure's styles name them. */
export const WORN_FASHIONS: readonly number[] = [
  style_fashion_cloth,
  style_fashion_horse,
  style_fashion_wing,
  style_fashion_pet,
]

/** The stars of the fashions of all types that a role owns, by their rows. */
export const wardrobeOf = keep((_role: Role) => new Map<number, number>())

export function findFashion(type: number, templateId: number) {
  return rowsOf(FashionTemplateInfo).find(row => row.templateId === templateId && row.type === type)
}

/** For the rules that look stars up; 0 for what he does not own. */
export function starOf(role: Role) {
  const stars = wardrobeOf(role)
  return (_type: number, templateId: number) => stars.get(templateId) ?? 0
}

/** What he owns, type by type. */
export function listFashions(role: Role) {
  const types = new Map<number, OwnedFashion[]>()
  for (const { type, templateId } of rowsOf(FashionTemplateInfo)) {
    const star = wardrobeOf(role).get(templateId)
    if (star) fileUnder(types, type, filled(OwnedFashion, { templateId, star }))
  }
  return [...types].map(([type, fashions]) => ({ type, fashions }))
}
