/**
 * The three forms of the tip of appearance equipment: `flash` while an equipment slot is pressed, `itemFlash` while any
 * other cell is pressed, and `modal` with buttons to wear or smelt the piece.
 */
export const AdvanceTipKind = { flash: 1, modal: 2, itemFlash: 3 } as const
export type AdvanceTipKind = (typeof AdvanceTipKind)[keyof typeof AdvanceTipKind]
