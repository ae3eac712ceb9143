import type { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { type Reminder, ReminderType } from '../../data/ReminderType'
import type { ItemInfo } from '../player/ItemInfo'
import * as activity from './reminders/activity'
import { BagTally } from './reminders/BagTally'
import type { Check } from './reminders/Check'
import * as club from './reminders/club'
import * as copies from './reminders/copies'
import * as equipment from './reminders/equipment'
import * as growth from './reminders/growth'
import { checkHomeTip } from './reminders/home'
import * as openDays from './reminders/openDays'
import { PhoneNotices } from './reminders/PhoneNotices'
import * as welfare from './reminders/welfare'

class CounterFields {
  constructor() {
    for (const name of Object.keys(ReminderType)) Object.assign(this, { [name]: 0 })
  }
}
const Counters = CounterFields as new () => Record<Reminder, number>

/** In frames after a login: what nobody else asks for is asked for, then everything is looked through. */
const QUESTIONS: Readonly<Record<number, () => unknown>> = {
  60: () => facade.rankMessageSender.sendGetDouShenWarInfo(),
  61: () => gameData.allTemplates.openActivityTemplateList.updateList(),
  62: () => facade.copyMessageSender.sendCopyResetInfo(),
  63: () => facade.welfareMessageSender.sendKuozhanAward(1),
  64: () => club.isMember() && facade.clubMessageSender.sendGetClubExpeditionBossInfo(),
}
const FIRST_LOOK = 300
/** For what changes with the time alone. */
const INTERVAL = 1800
/** In frames: a burst of news is looked at once. */
const DELAY = 60

const LOGIN_CHECKS: readonly Check[] = [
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
  openDays.checkOpenLeichong,
  welfare.checkHolidaySign,
]
const ITEM_CHECKS: readonly Check[] = [
  bag => ({ bagItemNum: bag.hasItem, bagEquipNum: bag.hasGoodEquip }),
  equipment.checkStrength,
  equipment.checkBaoshi,
  equipment.checkRonglu,
  growth.checkFashion,
  growth.checkAdvance,
  growth.checkHunPo,
  growth.checkTujianAward,
  growth.checkHuanZhuangAward,
  welfare.checkLuckyTreasure,
  welfare.checkZhongQiu,
  checkHomeTip,
]
const MONEY_CHECKS: readonly Check[] = [
  welfare.checkReturnGift,
  club.checkClubXinfa,
  equipment.checkStrength,
  equipment.checkWuhun,
  welfare.checkDailyFirstRecharge,
  openDays.checkOpenLeichong,
]
const DAY_CHECKS: readonly Check[] = [
  openDays.checkLoginGift,
  openDays.checkFeixian,
  openDays.checkFudai,
  openDays.checkOpenChongBang,
  welfare.checkWeekSign,
  welfare.checkHolidaySign,
]
const SHOP_CHECKS: readonly Check[] = [openDays.checkFudai]
const CLUB_CHECKS: readonly Check[] = [club.checkClubXinfa, club.checkClubExpedition]
const COPY_CHECKS: readonly Check[] = [club.checkClubExpedition, copies.checkCopies, copies.checkPersonBoss]
const TIME_CHECKS: readonly Check[] = [
  copies.checkPersonBoss,
  copies.checkShenjiangBoss,
  growth.checkFashion,
  growth.checkHunPo,
  checkHomeTip,
]
/** Whatever opens with a level. */
const LEVEL_CHECKS: readonly Check[] = [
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
 * Counts what waits for the player, for the red dots, and tells each change with `common_popData`. It also puts on what
 * the player has for a bare place, and plans the notices of the phone. Each rule stands with its feature's in
 * `reminders/`.
 */
export class PlayerInfoTester extends Counters {
  private bag = new BagTally()
  private readonly notices = new PhoneNotices()
  /** What each part of the club's treasures has told last. */
  private readonly familyTreasuresList = new Map<number, boolean>()
  /** Frames since the login. */
  private getDataTime = 0
  /** Checks that wait for the end of a burst, with the frames that are left. */
  private readonly delays = new Map<readonly Check[], number>()

  constructor() {
    super()
    this.getData()
    this.addListeners()
  }

  // ---- what others read of the bags; `common_testerItemUpdate` tells that they are new

  /** Soul stones, by template id. */
  get hunshiList() {
    return this.bag.hunshiList
  }

  /** What mount, wing and the like can wear, by category. */
  get advanceEquipList(): ReadonlyMap<number, readonly ItemInfo[]> {
    return this.bag.advanceEquipList
  }

  // ---- from login to login

  private getData() {
    this.getDataTime = 0
    facade.ticker.addTick(this.tick, this)
  }

  private tick() {
    const time = ++this.getDataTime
    QUESTIONS[time]?.()
    if (time === FIRST_LOOK) {
      this.check(LOGIN_CHECKS)
      this.delays.set(ITEM_CHECKS, DELAY)
    }
    if (time % INTERVAL === 0) {
      this.check(TIME_CHECKS)
      this.notices.checkTongzhi()
    }
    for (const [checks, left] of this.delays) {
      if (left > 1) this.delays.set(checks, left - 1)
      else this.endDelay(checks)
    }
  }

  /** Who shows a dot looks again when the next role is there. */
  private resetAllData() {
    facade.ticker.removeTick(this.tick, this)
    this.delays.clear()
    this.bag = new BagTally()
    this.familyTreasuresList.clear()
    Object.assign(this, new Counters())
  }

  // ---- when to look

  private addListeners() {
    const { dispatcher } = facade
    const { statInfo, openInfo, welfareInfo, activityInfo, rankInfo, marryOathInfo, clubInfo } = gameData
    const self = gameData.selfPlayerInfo!

    dispatcher.addEventListener(EventNames.playerInfo_selfInfo, this.getData, this)
    dispatcher.addEventListener(EventNames.global_reconnect, this.resetAllData, this)
    dispatcher.addEventListener(EventNames.common_clearAllData, this.resetAllData, this)

    this.watchLater(gameData.itemInfoList, EventNames.common_itemCountUpdate, ITEM_CHECKS)
    this.watchLater(self.moneyInfo, EventNames.playerInfo_moneyUpdate, MONEY_CHECKS)
    this.watchLater(dispatcher, EventNames.global_dayUpdate, DAY_CHECKS)
    this.watchLater(statInfo, EventNames.stat_shopList_update, SHOP_CHECKS)

    this.watch(statInfo, EventNames.stat_copyStat_update, COPY_CHECKS)
    this.watch(statInfo, EventNames.stat_copyEnter_update, COPY_CHECKS)
    this.watch(statInfo, EventNames.stat_copyReset_update, COPY_CHECKS)
    this.watch(statInfo, EventNames.stat_copyMission_update, COPY_CHECKS)
    this.watch(gameData.copyInfo, EventNames.copy_awardStateUpdate, COPY_CHECKS)
    this.watchLater(marryOathInfo, EventNames.marry_infoUpdate, COPY_CHECKS)
    this.watchLater(marryOathInfo, EventNames.oath_infoUpdate, COPY_CHECKS)
    this.watch(gameData.bossItemList, EventNames.personBoss_infoUpdate, [copies.checkPersonBoss])
    this.watch(dispatcher, EventNames.copy_reset, [copies.checkShenjiangBoss])
    this.watch(self, EventNames.playerInfo_club, [...CLUB_CHECKS, this.checkTreasures])
    this.watch(self, EventNames.playerInfo_levelUpdate, LEVEL_CHECKS)
    this.watchLater(self, EventNames.playerInfo_levelUpdate, ITEM_CHECKS)
    this.watch(clubInfo, EventNames.club_expeditionBossHp, [club.checkClubExpedition])
    this.watch(clubInfo, EventNames.club_myData_update, [club.checkClubExpedition])
    this.watch(clubInfo, EventNames.club_info_update, [club.checkClubExpedition])

    this.watch(statInfo, EventNames.returnGiftInfo, [welfare.checkReturnGift])
    this.watch(statInfo, EventNames.stat_online_update, [welfare.checkOnline])
    this.watch(statInfo, EventNames.vip_awardUpdate, [welfare.checkVipGift])
    this.watch(self, EventNames.playerInfo_vipUpdate, [welfare.checkVipGift])
    this.watch(welfareInfo, EventNames.welfare_MonthCardUpdate, [welfare.checkMonthCard])
    this.watch(welfareInfo, EventNames.welfare_weekSignUpdate, [welfare.checkWeekSign])
    this.watch(welfareInfo, EventNames.welfare_ResRecoverUpdate, [welfare.checkRecover])
    this.watch(self, EventNames.playerInfo_xianweiUpdate, [welfare.checkRecover])
    this.watch(welfareInfo, EventNames.luckyTreasure_infoUpdate, [welfare.checkLuckyTreasure])
    this.watch(gameData.holidayInfo, EventNames.holiday_signInfoUpdate, [welfare.checkHolidaySign])
    this.watch(gameData.dailyFirstRechargeInfo, EventNames.dailyRechargeInfoUpdate, [
      welfare.checkDailyFirstRecharge,
    ])

    this.watch(openInfo, EventNames.playerInfo_loginGiftInfo_Update, [openDays.checkLoginGift])
    this.watch(gameData.feiXianInfo, EventNames.playerInfo_feiXianInfo_Update, [openDays.checkFeixian])
    this.watch(openInfo, EventNames.playerInfo_selfInfo_Update, [
      openDays.checkOpenChongBang,
      openDays.checkOpenLeichong,
    ])
    this.watch(dispatcher, EventNames.advance_infoUpdate, [openDays.checkOpenChongBang, growth.checkHunPo])

    this.watch(rankInfo, EventNames.common_rankDoushenInfoUpdate, [activity.checkDoushen])
    this.watch(rankInfo, EventNames.common_doushenCountUpdate, [activity.checkDoushen])
    this.watch(activityInfo, EventNames.activity_infoUpdate, [activity.checkLilian])
    this.watch(activityInfo, EventNames.activity_awardUpdate, [activity.checkLilian])
    this.watch(activityInfo, EventNames.activity_totalActivityUpdate, [activity.checkLilian])

    this.watch(gameData.homeInfo, EventNames.home_infoUpdate, [checkHomeTip])
    this.watch(gameData.homeInfo, EventNames.home_friendInfoUpdate, [checkHomeTip])

    const { familyTreasuresInfo } = gameData
    familyTreasuresInfo.addEventListener(
      EventNames.familyTreasuresPopUpdate,
      ({ data: [tab, isWaiting] }) => {
        this.familyTreasuresList.set(tab, isWaiting)
        this.check([this.checkTreasures])
      },
      this,
    )
  }

  private watch(source: EventDispatcher, event: number, checks: readonly Check[]) {
    source.addEventListener(event, () => this.check(checks), this)
  }

  private watchLater(source: EventDispatcher, event: number, checks: readonly Check[]) {
    source.addEventListener(event, () => this.delays.set(checks, DELAY), this)
  }

  /** For who must know now what a burst has brought. */
  catchUp() {
    if (this.delays.has(ITEM_CHECKS)) this.endDelay(ITEM_CHECKS)
  }

  // ---- checks

  private endDelay(checks: readonly Check[]) {
    this.delays.delete(checks)
    if (checks === ITEM_CHECKS) this.lookThroughBags()
    this.check(checks)
  }

  /** One that fails leaves its counters, and the others to their work. */
  private check(checks: readonly Check[]) {
    for (const check of checks) {
      try {
        for (const [name, value] of Object.entries(check(this.bag) ?? {})) {
          this.setCount(name as Reminder, Number(value))
        }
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

  /** The server has the last word on whether a piece can be worn. */
  private lookThroughBags() {
    this.bag = BagTally.take()
    facade.dispatcher.tell(EventNames.common_testerItemUpdate)
    for (const { bagType, id } of this.bag.missingEquips.values()) {
      facade.selfDataMessageSender.sendMoveEquip(bagType, id)
    }
  }

  /** The treasures belong to the club: who has left it is not reminded. */
  private readonly checkTreasures: Check = () => ({
    familyTreasuresNum: club.isMember() && [...this.familyTreasuresList.values()].includes(true),
  })
}
