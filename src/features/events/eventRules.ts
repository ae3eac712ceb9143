// Prices and limits of the timed events. The client and the sandbox's server share them.

/** The most experience that a player can win in the imp hunt, by his immortal rank. */
export const getMaxImpHuntExperience = (rank: number) => 900_000 * Math.max(1, rank)
/** The most experience that a player can win in the demon hunt, by his immortal rank. */
export const getMaxDemonHuntExperience = (rank: number) => 600_000 + 100_000 * Math.max(0, rank - 1)

/** The price of replacing the offers in the demon hunt, in diamonds. It rises with each replacement. */
export const getOfferRefreshPrice = (refreshes: number) => Math.min(2 * (refreshes + 1), 10)

/** How many keys the next draw from a box in the palace of illusions costs. */
export const getKeysForDraw = (drawn: number) => Math.min(drawn + 1, 5)
/** After this many draws a box can be refilled. */
export const MIN_DRAWS_BEFORE_REFILL = 5

/** In the war of gods, the player must open this many boxes of the trial before he can go up. */
export const BOXES_TO_LEAVE_TRIAL = 3

/** Clubs can still sign up for the war this many seconds after the sign-up hours, since clocks differ. */
export const SIGN_UP_GRACE_SECONDS = 300

export const duelRules = {
  /** The free duels that a player can have saved up. */
  attempts: 5,
  /** Seconds until the player gets another free duel. */
  returnTime: 900,
  /** The price of a duel for a player without a free attempt, in diamonds. */
  price: 10,
  /** Only players with this place in the ranking or a better one can challenge the best three. */
  lastPlaceForTopDuels: 50,
}
