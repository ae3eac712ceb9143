/** Clients move characters in frames, and so speeds are in pixels per frame. */
export const FRAMES_PER_SECOND = 60

/** The interval at which the server updates everything on a map. */
export const TICK_MS = 100

/** The client's `GameData.speedOffset`. */
const SPEED_BYTE_FACTOR = 20
/** Speeds are sent as one byte, in twentieths of a pixel per frame. */
export const speedByte = (pixelsPerFrame: number) => Math.round(pixelsPerFrame * SPEED_BYTE_FACTOR)
