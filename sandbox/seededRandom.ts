/** A large prime, which makes neighbouring seeds give different numbers. */
const SEED_FACTOR = 2654435761

/** Gives another number from 0 to 1 with each call. */
export type Random = () => number

/** Returns a random number generator. For the same seed it gives the same numbers on every run. */
export function seededRandom(seed: number): Random {
  // A generator of the xorshift family, on unsigned 32-bit numbers. Its state must not be 0.
  let state = (seed * SEED_FACTOR) >>> 0 || 1
  return () => {
    state ^= state << 13
    state >>>= 0
    state ^= state >>> 17
    state ^= state << 5
    state >>>= 0
    return state / 2 ** 32
  }
}
