/** Whether an NPC or a monster is drawn as an animated figure. All others are an effect, or invisible. */
export function hasFigure({ characterType }: { readonly characterType: number }) {
  return characterType === 0 || characterType === 1 || characterType === 3
}
