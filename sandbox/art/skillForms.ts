import type { Hue } from './palette'

/** How the god cudgel, blade and axe change the skills of the careers: ice, fire and thunder. */
const forms: readonly (readonly [later: number, hue: Hue])[] = [
  [400, 'azure'],
  [500, 'cinnabar'],
  [600, 'violet'],
]

const isCareerSkill = (id: number) => id === 3101 || id === 3103 || (id > 4110 && id < 4125)

/** The other looks of a skill: their ids, and what colour they have. */
export function skillForms(id: number): (readonly [id: number, hue: Hue])[] {
  return isCareerSkill(id) ? forms.map(([later, hue]) => [id + later, hue]) : []
}
