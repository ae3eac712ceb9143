// What the treasures cost and give: the client shows it, and the server goes by it.

/** A box is there so many seconds before its time: the client's count-down ends then. */
export const EARLY = 2
/** How much more its owner has of a box with a helper. */
export const HELPED = 1.5

const REFRESH = { each: 10, most: 50 }
const TEN_MINUTES = 600

/** Of other offers, in diamonds: the first two of a day are free. */
export function getRefreshPrice(refreshes: number) {
  return Math.min(REFRESH.most, Math.max(0, refreshes - 1) * REFRESH.each)
}

/** Of a helper's part before its time: for each ten minutes that have begun, in hundredths of a diamond. */
export function getEarlyPrice(secondsLeft: number, rate: number) {
  return Math.ceil((Math.ceil(secondsLeft / TEN_MINUTES) * rate) / 100)
}
