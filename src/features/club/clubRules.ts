import { PropertyType } from '../../data/PropertyType'

// Prices and limits of clubs, shared by client and server.

/** In diamonds. */
export const FOUNDING_PRICE = 200
/** Length of a club's name. A Chinese character counts as 2. */
export const NAME_WIDTH = { min: 4, max: 10 }
/** Applications that a player can send per day. */
export const MAX_DAILY_APPLICATIONS = 5
export const MAX_MEMBERS = 20
/** The longest notice in characters, and the VIP level that an officer needs to write one. */
export const noticeRules = { length: 50, vipLevel: 3 }

/** Wealth that the club pays per day, and for summoning its bosses. */
export const DAILY_UPKEEP = 1000
export const BOSS_PRICE = 5000

/** Donations: their price and limits. `worth` is added to the club's wealth and to the member's contribution. */
export const donationRules = {
  diamonds: { price: 200, worth: 2000, vipLevel: 3 },
  copper: { price: 100_000, worth: 100, maxPerMember: 5, maxPerClub: 200 },
}

/** Growth of the god tree per drop of nectar. */
export const GROWTH_PER_NECTAR = 10

const { PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType
/** The properties that members train in turn. After the last one a new round begins. */
export const TRAINED_PROPERTIES = [PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI]
/** Combat power of each training in the first round. Every further round gives this much more. */
export const TRAINING_COMBAT_POWER = 20

/** Price of the next training, in contribution. It rises with each round. */
export function getTrainingPrice(trainings: number) {
  return (Math.floor(trainings / TRAINED_PROPERTIES.length) + 1) * 200
}
