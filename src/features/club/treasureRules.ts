// Prices and rewards of club treasures, shared by client and server.

/** Boxes can be claimed this many seconds before `endTime`, because the client's countdown ends then. */
export const EARLY_SECONDS = 2
/** Factor for the owner's reward if another member has helped. */
export const HELPED_OWNER_FACTOR = 1.5

const REFRESH_PRICE = { each: 10, most: 50 }
const TEN_MINUTES = 600

/** Price for replacing the offers, in diamonds. The first two times of a day are free. */
export function getRefreshPrice(refreshes: number) {
  return Math.min(REFRESH_PRICE.most, Math.max(0, refreshes - 1) * REFRESH_PRICE.each)
}

/**
 * Price for claiming a helper's reward early, in diamonds. `rate` is in hundredths of a diamond per started ten
 * minutes.
 */
export function getEarlyPrice(secondsLeft: number, rate: number) {
  return Math.ceil((Math.ceil(secondsLeft / TEN_MINUTES) * rate) / 100)
}
