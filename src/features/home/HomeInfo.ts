import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { filled } from '../../net/wire'
import * as records from './homeRecords'

/** In frames: a burst of news about others is told once. */
const FRIENDS_DELAY = 30
/** Of what has not come yet: the first value is no gain. */
const UNKNOWN = -1

/** The player's garden, and those of his friends. What the fields mean stands in `HomeRecord`. */
export class HomeInfo extends EventDispatcher {
  homeLevel = 0
  homeExp = UNKNOWN
  landAmount = 0
  landQuality = 0
  waterTime = 0
  seedTime = 0
  seedId = 0
  itemList: ReadonlyMap<number, number> = new Map()
  stealList: ReadonlyMap<number, number> = new Map()
  plantCount = 0
  helpCount = 0
  stealCount = 0
  caressTime = 0
  caressNum = 0
  helpCaressNum = 0
  caressList: ReadonlySet<number> = new Set()
  homePet = 0
  feedNum = UNKNOWN
  helpFeed = 0
  helpFeedList: ReadonlySet<number> = new Set()
  ohterHelpFeedCount = 0
  huntType = 0
  huntTime = 0
  huntCount = 0

  /** By user id. */
  readonly friendInfoTab = new Map<number, records.HomeFriendInfo>()

  liandanRewardList: readonly records.LianDanRewardItemInfo[] = []
  awardType = UNKNOWN
  addExp = 0

  private friendReflashCount = 0

  updateHomeInfo(bytes: ByteArray) {
    const home = new records.HomeRecord().readFrom(bytes)
    tellGain('增加仙园经验', this.homeExp, home.homeExp)
    tellGain('增加灵宠成长经验', this.feedNum, home.feedNum)
    this.setHome(home)
    this.tell(EventNames.home_infoUpdate)
    this.tellFriendsSoon()
  }

  /** Views keep the record of the garden that they show. */
  updatePersonHomeInfo(bytes: ByteArray) {
    for (const home of new records.HomeFriendsRecord().readFrom(bytes).homes) {
      const known = this.friendInfoTab.get(home.userId)
      this.friendInfoTab.set(home.userId, Object.assign(known ?? home, home))
    }
    this.tellFriendsSoon()
  }

  friendDelete(bytes: ByteArray) {
    this.friendInfoTab.delete(bytes.readNumber())
    this.tellFriendsSoon()
  }

  /** Who has left his club keeps his friends' gardens. */
  clearClubFriendInfo() {
    for (const userId of this.friendInfoTab.keys()) {
      if (!gameData.friendList.getFriend(userId)) this.friendInfoTab.delete(userId)
    }
    this.tellFriendsSoon()
  }

  updateLianDanReward(bytes: ByteArray) {
    Object.assign(this, new records.HomeRewardRecord().readFrom(bytes))
    this.tell(EventNames.home_LianDanReward)
  }

  clearData() {
    facade.ticker.removeTick(this.friendRefreshTick, this)
    this.friendReflashCount = 0
    this.setHome(filled(records.HomeRecord, { homeExp: UNKNOWN, feedNum: UNKNOWN }))
    this.friendInfoTab.clear()
    Object.assign(this, filled(records.HomeRewardRecord, { awardType: UNKNOWN }))
  }

  private setHome({ items, steals, caressed, fed, ...fields }: records.HomeRecord) {
    Object.assign(this, fields)
    this.itemList = new Map(items)
    this.stealList = new Map(steals)
    this.caressList = new Set(caressed)
    this.helpFeedList = new Set(fed)
  }

  private tellFriendsSoon() {
    if (this.friendReflashCount > 0) return
    this.friendReflashCount = FRIENDS_DELAY
    facade.ticker.addTick(this.friendRefreshTick, this)
  }

  private friendRefreshTick() {
    if (--this.friendReflashCount > 0) return
    facade.ticker.removeTick(this.friendRefreshTick, this)
    this.tell(EventNames.home_friendInfoUpdate)
  }
}

function tellGain(text: string, before: number, now: number) {
  if (before !== UNKNOWN && now > before) facade.tipsManager.quickTip.show(`${text}${now - before}`)
}
