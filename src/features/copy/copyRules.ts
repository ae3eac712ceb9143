// What copies cost, and when their bosses are back: the client shows it, and the server goes by it.

/** In diamonds: another boss for a bounty, when no free choice is left. */
export const BOUNTY_PRICE = 5
/** In diamonds, for all levels of the demon tower that he has ever done. */
export const SWEEP_PRICE = 20

/** Seconds of the wait that a diamond buys: for one's own bosses, and for the generals by their slots. */
export const OWN_BOSS_RATE = 180
export const GENERAL_RATES = [360, 180, 120]

/** Of a boss before his time, in diamonds; the count-down on his card is a second ahead. */
export function getBossPrice(secondsLeft: number, rate: number) {
  return Math.ceil(Math.max(0, secondsLeft - 1) / rate)
}

/** The hours at which the bosses of the world and the generals return. */
export const RETURN_HOURS = [10, 14, 16, 22]
