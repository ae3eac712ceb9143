// What events cost, give and allow: the client shows it, and the server goes by it.

/** The most that somebody learns in a hunt, by his immortal rank. */
export const mostFromImps = (rank: number) => 900_000 * Math.max(1, rank)
export const mostFromDemons = (rank: number) => 600_000 + 100_000 * Math.max(0, rank - 1)

/** Of other treasures for souls, in diamonds. */
export const getOfferPrice = (refreshes: number) => Math.min(2 * (refreshes + 1), 10)

/** How many keys the next reward of an illusion's box asks for, and after how many it can be filled anew. */
export const countKeys = (drawn: number) => Math.min(drawn + 1, 5)
export const DRAWS_TO_REFILL = 5

/** So many boxes of the trial lead up to the gods. */
export const BOXES_TO_RISE = 3

/** In seconds: clocks differ, and clubs may still sign up for the war after its hour. */
export const SIGNING_GRACE = 300

/** At the altar of duels. */
export const duelRules = {
  attempts: 5,
  /** Until a spent one comes back, in seconds. */
  returnTime: 900,
  /** In diamonds, for who has none left. */
  price: 10,
  /** The last place from which one may challenge the best three. */
  nearTheTop: 50,
}
