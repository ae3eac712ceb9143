import { gameData } from '../../core/roots'
import { nameStr } from '../../net/nameStr'
import { i8, i32, num64, wireRecord } from '../../net/wire'
import { getNow, isDry, isRipe } from './crops'

/** Seconds between two thefts by the same player from the same garden. */
export const STEAL_TIME = 10800

/** The garden of a friend or club member, and what the player can do there. */
export class HomeFriendInfo extends wireRecord({
  userId: num64,
  nick: nameStr,
  career: i8,
  homeLevel: i8,
  landAmount: i8,
  landQuality: i8,
  homeExp: i32,
  seedId: i32,
  seedTime: i32,
  waterTime: i32,
  /** How many times visitors have stolen from this crop. */
  stealCount: i8,
  /** When the owner last stroked his egg, and how many times it was stroked in all. */
  caressTime: i32,
  caressNum: i8,
  /** The level of the pet, and its experience. */
  homePet: i8,
  feedNum: i32,
  helpFeed: i8,
  /** How many times friends have fed this pet today. */
  ohterHelpFeedCount: i8,
}) {
  getCanWater() {
    return isDry(this)
  }

  getCanSteal() {
    const lastTheft = gameData.homeInfo.stealList.get(this.userId) ?? 0
    const isTooSoon = getNow() - lastTheft <= STEAL_TIME
    const isAnythingLeft = this.stealCount < gameData.allTemplates.homeTemplateList.MAX_CAN_STEAL
    return isRipe(this) && isAnythingLeft && !isTooSoon
  }

  /** Whether the player can feed the pet, or stroke its egg. */
  getCanFeed() {
    const isEgg = this.caressNum < gameData.allTemplates.homeTemplateList.MAX_CARESS_COUNT
    return isEgg ? this.canStrokeEgg() : this.canFeedPet()
  }

  private canStrokeEgg() {
    const { helpCaressNum, caressList } = gameData.homeInfo
    const hasStrokesLeft = helpCaressNum < gameData.allTemplates.homePetTemplateList.MAX_HELP_CARESS
    return hasStrokesLeft && !caressList.has(this.userId)
  }

  private canFeedPet() {
    const { helpFeed, helpFeedList } = gameData.homeInfo
    const { homeTemplateList, homePetTemplateList } = gameData.allTemplates
    const hasMealsLeft = helpFeed < homePetTemplateList.MAX_HELP_FEED
    const isHungry = this.ohterHelpFeedCount < homeTemplateList.MAX_OTHER_HELP_FEED
    return hasMealsLeft && isHungry && !helpFeedList.has(this.userId)
  }

  /** How many things the player can do in this garden. Gardens with more to do come first in the list. */
  getSortWeight() {
    return Number(this.getCanWater()) + Number(this.getCanSteal()) + Number(this.getCanFeed())
  }

  /** 1 if the player can still do something in this garden today, otherwise 0. */
  getTipWeight() {
    const { helpCount, stealCount } = gameData.homeInfo
    const { MAX_WATER, MAX_STEAL } = gameData.allTemplates.homeTemplateList
    const canWater = helpCount < MAX_WATER && this.getCanWater()
    const canSteal = stealCount < MAX_STEAL && this.getCanSteal()
    return Number(canWater || canSteal || this.getCanFeed())
  }
}
