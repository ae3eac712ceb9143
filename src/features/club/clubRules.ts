import { PropertyType } from '../../data/PropertyType'

// Prices and limits of clubs, shared by client and server.

/** The price for founding a club, in diamonds. */
export const FOUNDING_PRICE = 200
/** The width of a club's name. Chinese characters count twice. */
export const NAME_WIDTH = { min: 4, max: 10 }
/** How many applications a player can send per day. */
export const MAX_DAILY_APPLICATIONS = 5
/** After a player has left a club, he can neither join nor found one for this time. */
export const REJOIN_HOURS = 24
export const MAX_MEMBERS = 20
/** The notice for the members: its maximum length, and the VIP level that an officer needs to write it. */
export const noticeRules = { maxLength: 50, vipLevel: 3 }

/** The wealth that the club loses each day. */
export const DAILY_UPKEEP = 1000
/** The wealth that the club pays for summoning its bosses. */
export const BOSS_PRICE = 5000

/**
 * What a member pays for a donation, and what it adds to the club's wealth and to his own contribution (`worth`). Only
 * VIP players can donate diamonds. Donations of copper are limited per day, for each member and for the whole club.
 */
export const donationRules = {
  diamonds: { price: 200, worth: 2000, vipLevel: 3 },
  copper: { price: 100_000, worth: 100, maxPerMember: 5, maxPerClub: 200 },
}

/** How much the god tree grows with each drop of nectar. */
export const GROWTH_PER_NECTAR = 10

const { PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType
/** The properties that club skills raise. Each training raises one of them, in turn; six trainings are a round. */
export const TRAINED_PROPERTIES = [PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI]
/**
 * The combat power that each training adds during the first round of six trainings. In the second round it is twice as
 * much, in the third three times, and so on.
 */
export const TRAINING_COMBAT_POWER = 20
/**
 * The price of each training during the first round of six trainings, in contribution. In the second round it is twice
 * as much, in the third three times, and so on.
 */
const TRAINING_PRICE = 200

/** The price of the next training for a player who has already trained this many times. */
export function getTrainingPrice(trainings: number) {
  const round = Math.floor(trainings / TRAINED_PROPERTIES.length) + 1
  return round * TRAINING_PRICE
}
