/** The values of `characterType` for NPCs and monsters with an animated figure. All others are an effect, or invisible. */
const FIGURE_TYPES = [0, 1, 3]

export function hasFigure({ characterType }: { readonly characterType: number }) {
  return FIGURE_TYPES.includes(characterType)
}
