import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { LevelType } from '../../data/LevelType'
import type { ByteArray } from '../../net/ByteArray'
import { filled } from '../../net/wire'
import { getNow, getRipeTime, isDry, isRipe } from './crops'
import type { HomeFriendInfo } from './HomeFriendInfo'
import { HUNT_LEVEL } from './homeMessages'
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
  readonly friendInfoTab = new Map<number, HomeFriendInfo>()
  /** Their user ids: where there is most to do comes first. */
  friendInfoList: readonly number[] = []

  liandanRewardList: readonly records.LianDanRewardItemInfo[] = []
  awardType = UNKNOWN
  addExp = 0

  private friendReflashCount = 0

  // ---- what the server tells

  updateHomeInfo(bytes: ByteArray) {
    const home = new records.HomeRecord().readFrom(bytes)
    tellGain('增加仙园经验', this.homeExp, home.homeExp)
    tellGain('增加灵宠成长经验', this.feedNum, home.feedNum)
    this.setHome(home)
    this.tell(EventNames.home_infoUpdate)
    this.friendInfoSort()
  }

  /** Views keep the record of the garden that they show. */
  updatePersonHomeInfo(bytes: ByteArray) {
    for (const home of new records.HomeFriendsRecord().readFrom(bytes).homes) {
      const known = this.friendInfoTab.get(home.userId)
      this.friendInfoTab.set(home.userId, Object.assign(known ?? home, home))
    }
    this.friendInfoSort()
  }

  friendDelete(bytes: ByteArray) {
    this.friendInfoTab.delete(bytes.readNumber())
    this.friendInfoSort()
  }

  /** Who has left his club keeps his friends' gardens. */
  clearClubFriendInfo() {
    for (const userId of this.friendInfoTab.keys()) {
      if (!gameData.friendList.getFriend(userId)) this.friendInfoTab.delete(userId)
    }
    this.friendInfoSort()
  }

  updateLianDanReward(bytes: ByteArray) {
    Object.assign(this, new records.HomeRewardRecord().readFrom(bytes))
    this.tell(EventNames.home_LianDanReward)
  }

  /** Whoever shows the list hears of it soon, or now. */
  friendInfoSort(isNow = false) {
    const weights = new Map([...this.friendInfoTab].map(([userId, home]) => [userId, home.getSortWeight()]))
    const getExp = (userId: number) => this.friendInfoTab.get(userId)!.homeExp
    this.friendInfoList = [...weights.keys()].sort(
      (one, other) => weights.get(other)! - weights.get(one)! || getExp(other) - getExp(one),
    )
    if (isNow) this.tellFriends()
    else if (this.friendReflashCount <= 0) {
      this.friendReflashCount = FRIENDS_DELAY
      facade.ticker.addTick(this.friendRefreshTick, this)
    }
  }

  clearData() {
    facade.ticker.removeTick(this.friendRefreshTick, this)
    this.friendReflashCount = 0
    this.setHome(filled(records.HomeRecord, { homeExp: UNKNOWN, feedNum: UNKNOWN }))
    this.friendInfoTab.clear()
    this.friendInfoList = []
    Object.assign(this, filled(records.HomeRewardRecord, { awardType: UNKNOWN }))
  }

  // ---- how it stands

  /** Of what grows, in seconds of the server's clock; 0 while nothing does. */
  getRipeTime() {
    return getRipeTime(this)
  }

  isPetAwake() {
    return this.caressNum >= gameData.allTemplates.homeTemplateList.MAX_CARESS_COUNT
  }

  /** The owner strokes his egg once a day, and its days begin at the hour at which the server opened. */
  getCanCaress() {
    return getServerDay(getNow()) > getServerDay(this.caressTime)
  }

  getPlantsLeft() {
    return gameData.allTemplates.homeTemplateList.MAX_FLANT - this.plantCount
  }

  getHuntsLeft() {
    return gameData.allTemplates.homeTemplateList.MAX_HUNT - this.huntCount
  }

  canPetHunt() {
    return this.homeLevel >= HUNT_LEVEL
  }

  /** What it can be fed with; a grown one wants nothing more. */
  countPetFood() {
    const { itemInfoList, allTemplates } = gameData
    const { MAX_LEVEL, FOOD_TEMPLATE_ID } = allTemplates.homePetTemplateList
    return this.homePet < MAX_LEVEL ? itemInfoList.getCountByTempId(FOOD_TEMPLATE_ID) : 0
  }

  /** Whether there is enough of a material for alchemy. */
  canDistil(materialId: number) {
    const { LIANDAN_MATERAL_COUNT } = gameData.allTemplates.homeTemplateList
    return gameData.itemInfoList.getCountByTempId(materialId) >= LIANDAN_MATERAL_COUNT
  }

  // ---- what waits for the player

  /** Anything in the garden, the pet's nest or at his friends'. */
  getHomeTip() {
    const isOpen = (gameData.selfPlayerInfo?.level ?? 0) >= LevelType.homeLevel
    if (!isOpen || this.homeExp === UNKNOWN) return false
    return (
      this.isFieldWaiting() ||
      this.getLianDanTip() ||
      this.getCanJinjie() ||
      this.getPetTip() ||
      this.getFriendTip()
    )
  }

  getLianDanTip() {
    return gameData.allTemplates.homeTemplateList.LIANDAN_MATERAL_LIST.some(id => this.canDistil(id))
  }

  /** Better soil that costs no diamonds. It is paid from the home's own store. */
  getCanJinjie() {
    const { homeJinjieTemplateList: soils } = gameData.allTemplates
    const materials = soils.getInfoByQuality(this.landQuality)?.metarialList ?? []
    const next = soils.getInfoByQuality(this.landQuality + 1)
    if (!next || next.needHomeLevel > this.homeLevel || materials.length === 0) return false
    return materials.every(([id = 0, count = 0]) => (this.itemList.get(id) ?? 0) >= count)
  }

  getPetTip() {
    if (!this.isPetAwake()) return this.getCanCaress()
    if (this.countPetFood() > 0) return true
    if (!this.canPetHunt()) return false
    return this.huntType > 0 ? this.huntTime <= getNow() : this.getHuntsLeft() > 0
  }

  getFriendTip() {
    return this.friendInfoList.some(userId => this.friendInfoTab.get(userId)!.getTipWeight() > 0)
  }

  /** To be harvested, watered or sown. */
  private isFieldWaiting() {
    return this.seedId > 0 ? isRipe(this) || isDry(this) : this.getPlantsLeft() > 0
  }

  private setHome({ items, steals, caressed, fed, ...fields }: records.HomeRecord) {
    Object.assign(this, fields)
    this.itemList = new Map(items)
    this.stealList = new Map(steals)
    this.caressList = new Set(caressed)
    this.helpFeedList = new Set(fed)
  }

  private friendRefreshTick() {
    if (--this.friendReflashCount <= 0) this.tellFriends()
  }

  private tellFriends() {
    facade.ticker.removeTick(this.friendRefreshTick, this)
    this.friendReflashCount = 0
    this.tell(EventNames.home_friendInfoUpdate)
  }
}

function getServerDay(seconds: number) {
  return Math.floor((seconds - gameData.openServerTime) / gameData.serverTime.secondsOfDay)
}

function tellGain(text: string, before: number, now: number) {
  if (before !== UNKNOWN && now > before) facade.tipsManager.quickTip.show(`${text}${now - before}`)
}
