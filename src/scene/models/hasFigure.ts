/** Whether somebody is drawn as a figure; the others are an effect, or nothing. */
export function hasFigure({ characterType }: { readonly characterType: number }) {
  return characterType === 0 || characterType === 1 || characterType === 3
}
