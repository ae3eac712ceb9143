import { PropertyType } from '../../data/PropertyType'

// What a club costs, gives and allows: the client shows it, and the server goes by it.

/** In diamonds. */
export const FOUNDING_PRICE = 200
/** Of a new club's name; Chinese characters count twice. */
export const NAME_WIDTH = { least: 4, most: 10 }
/** To so many clubs one may apply a day. */
export const MOST_APPLICATIONS = 5
export const MOST_MEMBERS = 20
/** Its longest notice, and who may write one. */
export const noticeRules = { length: 50, vipLevel: 3 }

/** What the club pays, every day and for its boss. */
export const UPKEEP = 1000
export const BOSS_PRICE = 5000

/** What members give, and what it is worth to the club and to themselves. */
export const giftRules = {
  diamonds: { price: 200, worth: 2000, vipLevel: 3 },
  copper: { price: 100_000, worth: 100, mostADay: 5, mostOfClub: 200 },
}

/** What a drop of nectar adds to the tree. */
export const TREE_GROWTH = 10

const { PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType
/** What members train, one after the other and again from the start. */
export const ARTS = [PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI]
/** In combat power: of the first round, and how much more of each further one. */
export const TRAINING_WORTH = 20

/** In contribution: each round is dearer than the one before. */
export function getTrainingPrice(trainings: number) {
  return (Math.floor(trainings / ARTS.length) + 1) * 200
}
