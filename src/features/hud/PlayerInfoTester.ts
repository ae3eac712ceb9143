import type { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { type Reminder, ReminderType } from '../../data/ReminderType'
import type { ItemInfo } from '../player/ItemInfo'
import { PackGiftRequest } from '../welfare/welfareMessages'
import * as activity from './reminders/activity'
import { BagTally } from './reminders/BagTally'
import type { ReminderCheck } from './reminders/Check'
import * as club from './reminders/club'
import * as copies from './reminders/copies'
import * as equipment from './reminders/equipment'
import * as growth from './reminders/growth'
import { checkHomeTip } from './reminders/home'
import * as openDays from './reminders/openDays'
import { PhoneNotifications } from './reminders/PhoneNotifications'
import * as welfare from './reminders/welfare'

/** Has a field for each reminder, with 0 for a red dot that is off. */
class ReminderFields {
  constructor() {
    for (const name of Object.keys(ReminderType)) Object.assign(this, { [name]: 0 })
  }
}
const ReminderCounters = ReminderFields as new () => Record<Reminder, number>

/** Requests for data that no panel asks for by itself, with the number of frames from the login to each request. */
const REQUEST_BY_FRAMES_AFTER_LOGIN: Readonly<Record<number, () => unknown>> = {
  60: () => facade.rankMessageSender.sendGetDouShenWarInfo(),
  61: () => gameData.allTemplates.openActivityTemplateList.updateList(),
  62: () => facade.copyMessageSender.sendCopyResetInfo(),
  63: () => facade.welfareMessageSender.sendKuozhanAward(PackGiftRequest.askState),
  64: () => club.isClubMember() && facade.clubMessageSender.sendGetClubExpeditionBossInfo(),
}
/** Frames after the login until the first check. By then the answers to the requests above have arrived. */
const FIRST_CHECK_FRAME = 300
/** Frames between two checks of what changes with time alone, such as a boss that respawns. */
const TIME_CHECK_INTERVAL = 1800
/** Frames to wait after a change, so that several changes in a row are checked once. */
const CHECK_DELAY = 60

const LOGIN_CHECKS: readonly ReminderCheck[] = [
  welfare.checkReturnGift,
  openDays.checkLoginGift,
  openDays.checkFeixian,
  openDays.checkFudai,
  openDays.checkOpenChongBang,
  welfare.checkWeekSign,
  welfare.checkRecover,
  welfare.checkVipGift,
  club.checkClubXinfa,
  club.checkClubExpedition,
  copies.checkCopies,
  welfare.checkDailyFirstRecharge,
  openDays.checkOpeningRecharges,
  welfare.checkHolidaySign,
]
const ITEM_CHECKS: readonly ReminderCheck[] = [
  bag => ({ bagItemNum: bag.hasOpenableItem, bagEquipNum: bag.hasUsefulEquip }),
  equipment.checkStrength,
  equipment.checkBaoshi,
  equipment.checkRonglu,
  growth.checkFashion,
  growth.checkCompanions,
  growth.checkHunPo,
  growth.checkTujianAward,
  growth.checkHuanZhuangAward,
  welfare.checkLuckyTreasure,
  welfare.checkZhongQiu,
  checkHomeTip,
]
const MONEY_CHECKS: readonly ReminderCheck[] = [
  welfare.checkReturnGift,
  club.checkClubXinfa,
  equipment.checkStrength,
  equipment.checkWuhun,
  welfare.checkDailyFirstRecharge,
  openDays.checkOpeningRecharges,
  // The player may have bought the last lucky bag. `stat_shopList_update` does not report purchases of known goods.
  openDays.checkFudai,
]
const DAY_CHECKS: readonly ReminderCheck[] = [
  openDays.checkLoginGift,
  openDays.checkFeixian,
  openDays.checkFudai,
  openDays.checkOpenChongBang,
  welfare.checkWeekSign,
  welfare.checkHolidaySign,
]
const SHOP_CHECKS: readonly ReminderCheck[] = [openDays.checkFudai]
const CLUB_CHECKS: readonly ReminderCheck[] = [club.checkClubXinfa, club.checkClubExpedition]
const COPY_CHECKS: readonly ReminderCheck[] = [
  club.checkClubExpedition,
  copies.checkCopies,
  copies.checkPersonBoss,
]
const TIME_CHECKS: readonly ReminderCheck[] = [
  copies.checkPersonBoss,
  copies.checkShenjiangBoss,
  growth.checkFashion,
  growth.checkHunPo,
  checkHomeTip,
]
/** Checks of features that open at a certain level. */
const LEVEL_CHECKS: readonly ReminderCheck[] = [
  ...ITEM_CHECKS,
  ...CLUB_CHECKS,
  copies.checkCopies,
  copies.checkPersonBoss,
  copies.checkShenjiangBoss,
  equipment.checkWuhun,
  activity.checkDoushen,
  activity.checkLilian,
  openDays.checkFudai,
  openDays.checkOpenChongBang,
  welfare.checkDailyFirstRecharge,
]

/**
 * Keeps a counter for each red dot of the game: above 0 the red dot is lit. A changed counter is announced with
 * `common_popData`. The rules are in `reminders/`, one file for each group of features. The same class equips pieces
 * from the bags into empty slots, and schedules the phone's notifications.
 */
export class PlayerInfoTester extends ReminderCounters {
  private bag = new BagTally()
  private readonly notifications = new PhoneNotifications()
  /** Whether something can be done in each tab of the club's treasure panel, by the number of the tab. */
  private readonly familyTreasuresList = new Map<number, boolean>()
  /** Frames since the login. */
  private getDataTime = 0
  /** Groups of checks that are due soon, with the frames that are left. */
  private readonly delayedChecks = new Map<readonly ReminderCheck[], number>()

  constructor() {
    super()
    this.getData()
    this.addListeners()
  }

  // ---- contents of the bags for other features; `common_testerItemUpdate` announces new ones

  /** Counts of soul stones, by template id. */
  get hunshiList() {
    return this.bag.hunshiList
  }

  /** Appearance equipment of companions, by category. */
  get advanceEquipList(): ReadonlyMap<number, readonly ItemInfo[]> {
    return this.bag.advanceEquipList
  }

  // ---- login and logout

  /** Starts the requests and checks that follow a login. */
  private getData() {
    this.getDataTime = 0
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    const frame = ++this.getDataTime
    REQUEST_BY_FRAMES_AFTER_LOGIN[frame]?.()
    if (frame === FIRST_CHECK_FRAME) {
      this.check(LOGIN_CHECKS)
      this.delayedChecks.set(ITEM_CHECKS, CHECK_DELAY)
    }
    if (frame % TIME_CHECK_INTERVAL === 0) {
      this.check(TIME_CHECKS)
      this.notifications.checkTongzhi()
    }
    for (const [checks, framesLeft] of this.delayedChecks) {
      if (framesLeft > 1) this.delayedChecks.set(checks, framesLeft - 1)
      else this.runDelayedChecks(checks)
    }
  }

  /** Resets all counters without an event, since the menu updates its red dots at the next login anyway. */
  private resetAllData() {
    facade.ticker.removeTick(this.tick, this)
    this.delayedChecks.clear()
    this.bag = new BagTally()
    this.familyTreasuresList.clear()
    Object.assign(this, new ReminderCounters())
  }

  // ---- which event starts which checks

  private addListeners() {
    const { dispatcher } = facade
    dispatcher.addEventListener(EventNames.playerInfo_selfInfo, this.getData, this)
    dispatcher.addEventListener(EventNames.global_reconnect, this.resetAllData, this)
    dispatcher.addEventListener(EventNames.common_clearAllData, this.resetAllData, this)
    this.followPlayerEvents()
    this.followCopyEvents()
    this.followClubEvents()
    this.followWelfareEvents()
    this.followActivityEvents()
    this.checkOn(gameData.homeInfo, EventNames.home_infoUpdate, [checkHomeTip])
    this.checkOn(gameData.homeInfo, EventNames.home_friendInfoUpdate, [checkHomeTip])
  }

  private followPlayerEvents() {
    const self = gameData.selfPlayerInfo!
    this.checkOnWithDelay(gameData.itemInfoList, EventNames.common_itemCountUpdate, ITEM_CHECKS)
    this.checkOnWithDelay(self.moneyInfo, EventNames.playerInfo_moneyUpdate, MONEY_CHECKS)
    this.checkOn(self, EventNames.playerInfo_levelUpdate, LEVEL_CHECKS)
    // The delayed check also counts the items in the bags anew, since the new level may let the player use more.
    this.checkOnWithDelay(self, EventNames.playerInfo_levelUpdate, ITEM_CHECKS)
    this.checkOn(self, EventNames.playerInfo_xianweiUpdate, [welfare.checkRecover])
    this.checkOn(self, EventNames.playerInfo_vipUpdate, [welfare.checkVipGift])
    this.checkOn(facade.dispatcher, EventNames.advance_infoUpdate, [
      openDays.checkOpenChongBang,
      growth.checkHunPo,
    ])
  }

  private followCopyEvents() {
    const { statInfo, copyInfo, bossItemList, marryOathInfo } = gameData
    this.checkOn(statInfo, EventNames.stat_copyStat_update, COPY_CHECKS)
    this.checkOn(statInfo, EventNames.stat_copyEnter_update, COPY_CHECKS)
    this.checkOn(statInfo, EventNames.stat_copyReset_update, COPY_CHECKS)
    this.checkOn(statInfo, EventNames.stat_copyMission_update, COPY_CHECKS)
    this.checkOn(copyInfo, EventNames.copy_awardStateUpdate, COPY_CHECKS)
    this.checkOnWithDelay(marryOathInfo, EventNames.marry_infoUpdate, COPY_CHECKS)
    this.checkOnWithDelay(marryOathInfo, EventNames.oath_infoUpdate, COPY_CHECKS)
    this.checkOn(bossItemList, EventNames.personBoss_infoUpdate, [copies.checkPersonBoss])
    this.checkOn(facade.dispatcher, EventNames.copy_reset, [copies.checkShenjiangBoss])
  }

  private followClubEvents() {
    const { selfPlayerInfo, clubInfo, familyTreasuresInfo } = gameData
    this.checkOn(selfPlayerInfo!, EventNames.playerInfo_club, [...CLUB_CHECKS, this.checkTreasures])
    this.checkOn(clubInfo, EventNames.club_expeditionBossHp, [club.checkClubExpedition])
    this.checkOn(clubInfo, EventNames.club_myData_update, [club.checkClubExpedition])
    this.checkOn(clubInfo, EventNames.club_info_update, [club.checkClubExpedition])
    familyTreasuresInfo.addEventListener(
      EventNames.familyTreasuresPopUpdate,
      ({ data: [tab, isWaiting] }) => {
        this.familyTreasuresList.set(tab, isWaiting)
        this.check([this.checkTreasures])
      },
      this,
    )
  }

  private followWelfareEvents() {
    const { statInfo, welfareInfo, holidayInfo, dailyFirstRechargeInfo } = gameData
    this.checkOn(statInfo, EventNames.returnGiftInfo, [welfare.checkReturnGift])
    this.checkOn(statInfo, EventNames.stat_online_update, [welfare.checkOnline])
    this.checkOn(statInfo, EventNames.vip_awardUpdate, [welfare.checkVipGift])
    this.checkOn(welfareInfo, EventNames.welfare_MonthCardUpdate, [welfare.checkMonthCard])
    this.checkOn(welfareInfo, EventNames.welfare_weekSignUpdate, [welfare.checkWeekSign])
    this.checkOn(welfareInfo, EventNames.welfare_ResRecoverUpdate, [welfare.checkRecover])
    this.checkOn(welfareInfo, EventNames.luckyTreasure_infoUpdate, [welfare.checkLuckyTreasure])
    this.checkOn(holidayInfo, EventNames.holiday_signInfoUpdate, [welfare.checkHolidaySign])
    this.checkOn(dailyFirstRechargeInfo, EventNames.dailyRechargeInfoUpdate, [
      welfare.checkDailyFirstRecharge,
    ])
  }

  private followActivityEvents() {
    const { openInfo, feiXianInfo, statInfo, rankInfo, activityInfo } = gameData
    this.checkOnWithDelay(facade.dispatcher, EventNames.global_dayUpdate, DAY_CHECKS)
    this.checkOnWithDelay(statInfo, EventNames.stat_shopList_update, SHOP_CHECKS)
    this.checkOn(openInfo, EventNames.playerInfo_loginGiftInfo_Update, [openDays.checkLoginGift])
    this.checkOn(openInfo, EventNames.playerInfo_selfInfo_Update, [
      openDays.checkOpenChongBang,
      openDays.checkOpeningRecharges,
    ])
    this.checkOn(feiXianInfo, EventNames.playerInfo_feiXianInfo_Update, [openDays.checkFeixian])
    this.checkOn(rankInfo, EventNames.common_rankDoushenInfoUpdate, [activity.checkDoushen])
    this.checkOn(rankInfo, EventNames.common_doushenCountUpdate, [activity.checkDoushen])
    this.checkOn(activityInfo, EventNames.activity_infoUpdate, [activity.checkLilian])
    this.checkOn(activityInfo, EventNames.activity_awardUpdate, [activity.checkLilian])
    this.checkOn(activityInfo, EventNames.activity_totalActivityUpdate, [activity.checkLilian])
  }

  private checkOn(source: EventDispatcher, event: number, checks: readonly ReminderCheck[]) {
    source.addEventListener(event, () => this.check(checks), this)
  }

  private checkOnWithDelay(source: EventDispatcher, event: number, checks: readonly ReminderCheck[]) {
    source.addEventListener(event, () => this.delayedChecks.set(checks, CHECK_DELAY), this)
  }

  /** Runs a delayed check of the bags at once, for a caller that needs their contents now. */
  checkBagsNow() {
    if (this.delayedChecks.has(ITEM_CHECKS)) this.runDelayedChecks(ITEM_CHECKS)
  }

  // ---- checks

  private runDelayedChecks(checks: readonly ReminderCheck[]) {
    this.delayedChecks.delete(checks)
    if (checks === ITEM_CHECKS) this.countBagItems()
    this.check(checks)
  }

  /** A check that throws leaves its counters as they are, and the next one still runs. */
  private check(checks: readonly ReminderCheck[]) {
    for (const check of checks) {
      try {
        const counts = check(this.bag) ?? {}
        for (const [name, value] of Object.entries(counts)) this.setCount(name as Reminder, Number(value))
      } catch (error) {
        facade.doPrintError(error)
      }
    }
  }

  private setCount(name: Reminder, value: number) {
    if (this[name] === value) return
    this[name] = value
    facade.dispatcher.tell(EventNames.common_popData, ReminderType[name])
  }

  /** Counts the items in the bags, and asks the server to put equipment into empty slots. */
  private countBagItems() {
    this.bag = BagTally.countBagItems()
    facade.dispatcher.tell(EventNames.common_testerItemUpdate)
    for (const { bagType, id } of this.bag.equipsForEmptySlots.values()) {
      facade.selfDataMessageSender.sendMoveEquip(bagType, id)
    }
  }

  /** The treasures belong to the club, so a player who has left it gets no red dot. */
  private readonly checkTreasures: ReminderCheck = () => ({
    familyTreasuresNum: club.isClubMember() && [...this.familyTreasuresList.values()].includes(true),
  })
}
