/** The interval at which everything on a map is updated. */
export const TICK_MS = 100

/** Speeds are sent as one byte. */
export const speedByte = (pixelsPerFrame: number) => Math.round(pixelsPerFrame * 20)
