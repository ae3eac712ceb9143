// Prices of copies and respawn times of bosses. The client and the sandbox's server share them.

/** Price of exchanging a bounty when no free refresh is left, in diamonds. */
export const BOUNTY_PRICE = 5
/** Price of sweeping the demon tower up to the player's highest level ever, in diamonds. */
export const DEMON_TOWER_SWEEP_PRICE = 20

/** How many seconds of a boss's cooldown one diamond skips. The three divine generals differ. */
export const PERSONAL_BOSS_SECONDS_PER_DIAMOND = 180
export const DIVINE_GENERAL_SECONDS_PER_DIAMOND = [360, 180, 120]

/**
 * Price of a fight during a boss's cooldown, in diamonds. The last second is free, since the countdown on the player's
 * screen can end a second before the server's.
 */
export function getEarlyBossPrice(secondsLeft: number, secondsPerDiamond: number) {
  return Math.ceil(Math.max(0, secondsLeft - 1) / secondsPerDiamond)
}

/** The hours of the day at which world bosses and generals respawn. */
export const BOSS_RESPAWN_HOURS = [10, 14, 16, 22]
