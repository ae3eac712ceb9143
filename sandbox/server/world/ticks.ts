/** Clients move characters in frames, and so speeds are in pixels per frame. */
export const FRAMES_PER_SECOND = 60

/** The interval at which the server updates everything on a map. */
export const TICK_MS = 100

/** Speeds are sent as one byte: pixels per frame, times `GameData.speedOffset`. */
export const speedByte = (pixelsPerFrame: number) => Math.round(pixelsPerFrame * SPEED_OFFSET)
const SPEED_OFFSET = 20
