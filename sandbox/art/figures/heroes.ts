import { cast, type Part } from './cast'
import type { Outfit } from './human'
import type { Weapon } from './weapons'
import type { Wings } from './wings'

/** How the hero of a career looks in pictures as large as the window. */
export interface Hero {
  outfit: Outfit
  weapon: Weapon
  wings: Wings
  /** The colour of the glow around the hero. */
  light: string
}

type Layer<L extends Part['layer']> = Extract<Part, { layer: L }>

const hero = (body: keyof typeof cast, weapon: keyof typeof cast, light: string): Hero => ({
  outfit: (cast[body] as Layer<'body'>).outfit,
  weapon: (cast[weapon] as Layer<'weapon'>).weapon,
  wings: (cast.craneWings as Layer<'wings'>).wings,
  light,
})

/** The heroes of the careers, in their order. */
export const heroes: readonly Hero[] = [
  hero('swordsmanJade', 'jadeSword', '#7fe6d0'),
  hero('maidenJade', 'phoenixFan', '#ffb8c8'),
]
