import { gameData } from '../../core/roots'
import { nameText } from '../../net/nameText'
import { i8, i32, num64, wireRecord } from '../../net/wire'
import { getNow, isDry, isRipe } from './crops'

/** In seconds, between two thefts from the same garden. */
export const STEAL_TIME = 10800

/** The garden of a friend or of somebody in the club, and what the player may do there. */
export class HomeFriendInfo extends wireRecord({
  userId: num64,
  nick: nameText,
  career: i8,
  homeLevel: i8,
  landAmount: i8,
  landQuality: i8,
  homeExp: i32,
  seedId: i32,
  seedTime: i32,
  waterTime: i32,
  /** How often others have picked there. */
  stealCount: i8,
  caressTime: i32,
  caressNum: i8,
  homePet: i8,
  feedNum: i32,
  helpFeed: i8,
  ohterHelpFeedCount: i8,
}) {
  getCanWater() {
    return isDry(this)
  }

  getCanSteal() {
    const stolenAt = gameData.homeInfo.stealList.get(this.userId) ?? 0
    return (
      isRipe(this) &&
      this.stealCount < gameData.allTemplates.homeTemplateList.MAX_CAN_STEAL &&
      getNow() - stolenAt > STEAL_TIME
    )
  }

  /** To feed the pet, or to stroke its egg. */
  getCanFeed() {
    const { helpFeed, helpFeedList, helpCaressNum, caressList } = gameData.homeInfo
    const { homeTemplateList, homePetTemplateList: pets } = gameData.allTemplates
    if (this.caressNum < homeTemplateList.MAX_CARESS_COUNT) {
      return helpCaressNum < pets.MAX_HELP_CARESS && !caressList.has(this.userId)
    }
    return (
      helpFeed < pets.MAX_HELP_FEED &&
      this.ohterHelpFeedCount < homeTemplateList.MAX_OTHER_HELP_FEED &&
      !helpFeedList.has(this.userId)
    )
  }

  /** The more there is to do, the earlier it stands in the list. */
  getSortWeight() {
    return Number(this.getCanWater()) + Number(this.getCanSteal()) + Number(this.getCanFeed())
  }

  /** Whether the player still may do something of it today. */
  getTipWeight() {
    const { helpCount, stealCount } = gameData.homeInfo
    const { MAX_WATER, MAX_STEAL } = gameData.allTemplates.homeTemplateList
    const canHelp =
      (helpCount < MAX_WATER && this.getCanWater()) ||
      (stealCount < MAX_STEAL && this.getCanSteal()) ||
      this.getCanFeed()
    return Number(canHelp)
  }
}
