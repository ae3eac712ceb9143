import { cast, type FigureLook } from './cast'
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

type LayerLook<L extends FigureLook['layer']> = Extract<FigureLook, { layer: L }>

export const makeHero = (
  body: keyof typeof cast,
  weapon: keyof typeof cast,
  light: string,
  wings: keyof typeof cast = 'craneWings',
): Hero => ({
  outfit: (cast[body] as LayerLook<'body'>).outfit,
  weapon: (cast[weapon] as LayerLook<'weapon'>).weapon,
  wings: (cast[wings] as LayerLook<'wings'>).wings,
  light,
})

/** The heroes of the careers, in their order. */
export const heroes = [
  makeHero('swordsmanJade', 'jadeSword', '#7fe6d0'),
  makeHero('maidenJade', 'phoenixFan', '#ffb8c8'),
] as const
