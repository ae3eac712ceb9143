import type { Hue } from './palette'

/**
 * The god weapons (cudgel, blade and axe) turn the skills of the careers into ice, fire and thunder. Such a variant has
 * the id of the skill plus this number.
 */
const godWeaponElements: readonly (readonly [idOffset: number, hue: Hue])[] = [
  [400, 'azure'],
  [500, 'cinnabar'],
  [600, 'violet'],
]

const isCareerSkill = (id: number) => id === 3101 || id === 3103 || (id > 4110 && id < 4125)

/** The variants of a skill, each with its id and its colour. */
export function skillVariants(id: number): (readonly [id: number, hue: Hue])[] {
  return isCareerSkill(id) ? godWeaponElements.map(([idOffset, hue]) => [id + idOffset, hue]) : []
}
