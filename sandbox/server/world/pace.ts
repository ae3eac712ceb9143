/** How often everybody on a map thinks and moves, in milliseconds. */
export const BEAT = 100

/** Speeds travel as a byte. */
export const speedByte = (pixelsPerFrame: number) => Math.round(pixelsPerFrame * 20)
