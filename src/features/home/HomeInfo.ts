import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { LevelType } from '../../data/LevelType'
import type { ByteArray } from '../../net/ByteArray'
import { filled } from '../../net/wire'
import { getNow, getRipeTime, isDry, isRipe } from './crops'
import type { HomeFriendInfo } from './HomeFriendInfo'
import { MIN_GARDEN_LEVEL_TO_HUNT } from './homeMessages'
import * as records from './homeRecords'

/** Frames to wait, so that many updates of other gardens in a row are announced once. */
const FRIENDS_UPDATE_DELAY = 30
/** The value before the first message, so that the first real value does not count as a gain. */
const UNKNOWN = -1

/** The player's garden, and those of his friends. `HomeRecord` describes the fields. */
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

  /** The gardens of friends and club members, by user id. */
  readonly friendInfoTab = new Map<number, HomeFriendInfo>()
  /** The user ids in `friendInfoTab`. Gardens in which the player can do most come first. */
  friendInfoList: readonly number[] = []

  liandanRewardList: readonly records.LianDanRewardItemInfo[] = []
  awardType = UNKNOWN
  addExp = 0

  /** Frames until listeners are told of changes in the other gardens; 0 if there are none. */
  private friendReflashCount = 0

  // ---- messages of the server

  updateHomeInfo(bytes: ByteArray) {
    const home = new records.HomeRecord().readFrom(bytes)
    showExperienceGain('增加仙园经验', this.homeExp, home.homeExp)
    showExperienceGain('增加灵宠成长经验', this.feedNum, home.feedNum)
    this.setHome(home)
    this.tell(EventNames.home_infoUpdate)
    this.friendInfoSort()
  }

  /** Known gardens are updated in place, because open views keep a reference to them. */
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

  /** When the player leaves his club, only the gardens of his friends stay. */
  clearClubFriendInfo() {
    for (const userId of this.friendInfoTab.keys()) {
      if (!gameData.friendList.getFriend(userId)) this.friendInfoTab.delete(userId)
    }
    this.friendInfoSort()
  }

  /** Rewards of alchemy, a harvest or a hunt. */
  updateLianDanReward(bytes: ByteArray) {
    Object.assign(this, new records.HomeRewardRecord().readFrom(bytes))
    this.tell(EventNames.home_LianDanReward)
  }

  /** Sorts the other gardens. Listeners are told after a short delay, or at once with `isNow`. */
  friendInfoSort(isNow = false) {
    this.friendInfoList = this.listFriendsByWeight()
    if (isNow) this.announceFriendsUpdate()
    else this.announceFriendsUpdateSoon()
  }

  /** Gardens with more to do come first. With equally much to do, the garden with more experience comes first. */
  private listFriendsByWeight() {
    const gardens = [...this.friendInfoTab].map(([userId, home]) => {
      return { userId, weight: home.getSortWeight(), experience: home.homeExp }
    })
    gardens.sort((one, other) => other.weight - one.weight || other.experience - one.experience)
    return gardens.map(({ userId }) => userId)
  }

  clearData() {
    facade.ticker.removeTick(this.friendRefreshTick, this)
    this.friendReflashCount = 0
    this.setHome(filled(records.HomeRecord, { homeExp: UNKNOWN, feedNum: UNKNOWN }))
    this.friendInfoTab.clear()
    this.friendInfoList = []
    Object.assign(this, filled(records.HomeRewardRecord, { awardType: UNKNOWN }))
  }

  // ---- state of the garden

  /** When the crop is ripe, in seconds of the server's clock; 0 without a crop. */
  getRipeTime() {
    return getRipeTime(this)
  }

  isPetHatched() {
    return this.caressNum >= gameData.allTemplates.homeTemplateList.MAX_CARESS_COUNT
  }

  /**
   * Whether the player can stroke his own egg: once a day, and a day begins at the hour at which the server was
   * opened.
   */
  getCanCaress() {
    return getServerDay(getNow()) > getServerDay(this.caressTime)
  }

  countSowingsLeft() {
    return gameData.allTemplates.homeTemplateList.MAX_FLANT - this.plantCount
  }

  countHuntsLeft() {
    return gameData.allTemplates.homeTemplateList.MAX_HUNT - this.huntCount
  }

  /** Whether the garden has the level for hunts. */
  canPetHunt() {
    return this.homeLevel >= MIN_GARDEN_LEVEL_TO_HUNT
  }

  /** Pet food in the player's bag; 0 for a fully grown pet, which needs none. */
  countPetFood() {
    const { itemInfoList, allTemplates } = gameData
    const { MAX_LEVEL, FOOD_TEMPLATE_ID } = allTemplates.homePetTemplateList
    return this.homePet < MAX_LEVEL ? itemInfoList.getCountByTempId(FOOD_TEMPLATE_ID) : 0
  }

  /** Whether the player has enough of a material for alchemy. */
  hasEnoughForAlchemy(materialId: number) {
    const { LIANDAN_MATERAL_COUNT } = gameData.allTemplates.homeTemplateList
    return gameData.itemInfoList.getCountByTempId(materialId) >= LIANDAN_MATERAL_COUNT
  }

  // ---- red dots

  /** Whether there is something to do in the garden, for the pet or in other gardens. */
  getHomeTip() {
    const isOpen = (gameData.selfPlayerInfo?.level ?? 0) >= LevelType.homeLevel
    if (!isOpen || this.homeExp === UNKNOWN) return false
    return (
      this.canTendField() ||
      this.getLianDanTip() ||
      this.getCanJinjie() ||
      this.getPetTip() ||
      this.getFriendTip()
    )
  }

  /** Whether any material is sufficient for alchemy. */
  getLianDanTip() {
    return gameData.allTemplates.homeTemplateList.LIANDAN_MATERAL_LIST.some(id =>
      this.hasEnoughForAlchemy(id),
    )
  }

  /** Whether the soil can be upgraded without diamonds. Its price is paid from the garden's own store. */
  getCanJinjie() {
    const { homeJinjieTemplateList: soils } = gameData.allTemplates
    const materials = soils.getInfoByQuality(this.landQuality)?.metarialList ?? []
    const next = soils.getInfoByQuality(this.landQuality + 1)
    if (!next || next.needHomeLevel > this.homeLevel || materials.length === 0) return false
    return materials.every(([id = 0, count = 0]) => (this.itemList.get(id) ?? 0) >= count)
  }

  /** Whether the player can stroke or feed his pet, send it on a hunt, or claim what it has hunted. */
  getPetTip() {
    if (!this.isPetHatched()) return this.getCanCaress()
    if (this.countPetFood() > 0) return true
    if (!this.canPetHunt()) return false
    return this.huntType > 0 ? this.huntTime <= getNow() : this.countHuntsLeft() > 0
  }

  /** Whether the player can do something in the garden of a friend or club member. */
  getFriendTip() {
    return this.friendInfoList.some(userId => this.friendInfoTab.get(userId)!.getTipWeight() > 0)
  }

  /** Whether the field can be harvested, watered or sown. */
  private canTendField() {
    return this.seedId > 0 ? isRipe(this) || isDry(this) : this.countSowingsLeft() > 0
  }

  private setHome({ items, steals, caressed, fed, ...fields }: records.HomeRecord) {
    Object.assign(this, fields)
    this.itemList = new Map(items)
    this.stealList = new Map(steals)
    this.caressList = new Set(caressed)
    this.helpFeedList = new Set(fed)
  }

  private announceFriendsUpdateSoon() {
    if (this.friendReflashCount > 0) return
    this.friendReflashCount = FRIENDS_UPDATE_DELAY
    facade.ticker.addTick(this.friendRefreshTick, this)
  }

  private friendRefreshTick() {
    if (--this.friendReflashCount <= 0) this.announceFriendsUpdate()
  }

  private announceFriendsUpdate() {
    facade.ticker.removeTick(this.friendRefreshTick, this)
    this.friendReflashCount = 0
    this.tell(EventNames.home_friendInfoUpdate)
  }
}

function getServerDay(seconds: number) {
  return Math.floor((seconds - gameData.openServerTime) / gameData.serverTime.secondsOfDay)
}

function showExperienceGain(text: string, before: number, now: number) {
  if (before !== UNKNOWN && now > before) facade.tipsManager.quickTip.show(`${text}${now - before}`)
}
