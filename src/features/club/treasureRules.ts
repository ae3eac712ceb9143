// Prices and rewards of club treasures, shared by client and server.

/** The countdown of a box ends this many seconds before its `endTime`. From then on the box can be claimed. */
export const EARLY_CLAIM_SECONDS = 2
/** The owner of a box gets this many times the reward if another member has helped him. */
export const HELPED_OWNER_FACTOR = 1.5

const FREE_OFFER_REFRESHES = 2
const OFFER_REFRESH_PRICE_STEP = 10
const MAX_OFFER_REFRESH_PRICE = 50
const TEN_MINUTES = 600

/**
 * The price for replacing the boxes on offer, in diamonds. It rises with each time that the player has done so today.
 */
export function getRefreshPrice(refreshesToday: number) {
  const paidRefreshes = Math.max(0, refreshesToday + 1 - FREE_OFFER_REFRESHES)
  return Math.min(MAX_OFFER_REFRESH_PRICE, paidRefreshes * OFFER_REFRESH_PRICE_STEP)
}

/**
 * The price for claiming a helper's reward before the box is dug out, in diamonds. `pricePerTenMinutes` is in
 * hundredths of a diamond.
 */
export function getEarlyPrice(secondsLeft: number, pricePerTenMinutes: number) {
  const startedPeriods = Math.ceil(secondsLeft / TEN_MINUTES)
  return Math.ceil((startedPeriods * pricePerTenMinutes) / 100)
}
