import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { hasLevel } from './Check'
import { listBossRespawnTimes } from './copies'

const MINUTE = 60
const HOUR = 3600
const DAY = 24 * HOUR
/** In seconds since midnight. Notifications about copies and bosses wait until then, so that they wake nobody. */
const MORNING = 10 * HOUR
/** In seconds. An event that is nearer than this gets no notification. */
const MIN_NOTIFICATION_DELAY = MINUTE
const MIN_LEVEL_FOR_EVENTS = 45

interface PhoneNotification {
  /** Index of the notification's switch in `gameSetting.tongzhiList`. */
  switchIndex: number
  title: string
  text: string
}

const CULTIVATION_NOTIFICATION: PhoneNotification = {
  switchIndex: 0,
  title: '修仙之路挑战',
  text: '您有20次副本挑战机会啦，快来赢取海量奖励！',
}
const BOSS_NOTIFICATION: PhoneNotification = {
  switchIndex: 1,
  title: '挑战BOSS',
  text: '快来推倒BOSS，爆七大外观装备！',
}
const CROP_NOTIFICATION: PhoneNotification = {
  switchIndex: 2,
  title: '收获种植奖励',
  text: '仙园作物成熟啦，赶紧上来收获吧！',
}
/** Shown five minutes before each event. `time` is in seconds since midnight. */
const EVENT_NOTIFICATIONS: readonly (PhoneNotification & { time: number })[] = [
  {
    switchIndex: 3,
    time: 20 * HOUR + 55 * MINUTE,
    title: '家族大战',
    text: '家族荣誉之战，等你来守护！',
  },
  {
    switchIndex: 4,
    time: 10 * HOUR + 25 * MINUTE,
    title: '全民精彩活动',
    text: '全民捉妖、全民寻宝活动开启啦，快来捉妖抢宝物！',
  },
  {
    switchIndex: 5,
    time: 14 * HOUR + 25 * MINUTE,
    title: '天宫精彩活动',
    text: '天宫幻境、天宫悬赏活动开启啦，快来悬赏拿大奖！',
  },
]

/**
 * Schedules the notifications that the phone shows while the game is closed. Times are in seconds of the server's
 * clock. A logout keeps them, so the next role may get notifications for which its own level is too low.
 */
export class PhoneNotifications {
  /** When all entries of the cultivation copy (修仙之路) are restored. */
  private xiuxianMaxTime = 0
  /** When the last of the player's personal bosses has respawned. */
  private bossMaxTime = 0
  private eventTimes: readonly number[] = []

  constructor() {
    const { statInfo } = gameData
    statInfo.addEventListener(EventNames.stat_copyStat_update, () => this.updateEntryRestoreTime(), this)
    statInfo.addEventListener(
      EventNames.stat_copyEnter_update,
      ({ data }) => this.updateEntryRestoreTime(data),
      this,
    )
  }

  /** Cancels all scheduled notifications (通知) and schedules them anew. */
  checkTongzhi() {
    facade.sdk.cleanNotify()
    if (hasLevel(MIN_LEVEL_FOR_EVENTS))
      this.eventTimes = EVENT_NOTIFICATIONS.map(({ time }) => findNextTime(time))
    if (hasLevel(LevelType.bossLevel)) this.bossMaxTime = Math.max(0, ...listBossRespawnTimes())
    this.scheduleCopiesAndBosses()
    scheduleIfEnabled(CROP_NOTIFICATION, gameData.homeInfo.getRipeTime())
    for (const [i, time] of this.eventTimes.entries()) scheduleIfEnabled(EVENT_NOTIFICATIONS[i]!, time)
  }

  /**
   * Notifications that are due at night are delayed until the morning. If the notifications about copy entries and
   * about bosses are both delayed, the player only gets the one about copy entries.
   */
  private scheduleCopiesAndBosses() {
    const isCultivationDelayed = this.scheduleCultivation()
    if (isCultivationDelayed && isBeforeMorning(this.bossMaxTime)) return
    if (shouldSchedule(BOSS_NOTIFICATION, this.bossMaxTime)) {
      schedule(BOSS_NOTIFICATION, delayUntilMorning(this.bossMaxTime))
    }
  }

  /** Returns whether the notification is delayed until the morning. */
  private scheduleCultivation() {
    const dueTime = this.xiuxianMaxTime
    if (!shouldSchedule(CULTIVATION_NOTIFICATION, dueTime)) return false
    // Keeps the delayed time, because `dueTime` may be over when this is called again in the same night.
    this.xiuxianMaxTime = delayUntilMorning(dueTime)
    schedule(CULTIVATION_NOTIFICATION, this.xiuxianMaxTime)
    return isBeforeMorning(dueTime)
  }

  /** Used entries are restored one after the other. `copyId` is the copy whose entries have changed, if known. */
  private updateEntryRestoreTime(copyId?: number) {
    const { XIUXIAN_COPYID, COPYXIUXIANRESET_CD } = gameData.allTemplates.copyTemplateList
    const isOtherCopy = copyId !== undefined && copyId !== XIUXIAN_COPYID
    if (isOtherCopy || !hasLevel(LevelType.xiuxianCopyLevel)) return
    const usedEntries = gameData.statInfo.countEntries(XIUXIAN_COPYID)
    this.xiuxianMaxTime = gameData.serverTime.getSystemTimeSec() + usedEntries * COPYXIUXIANRESET_CD
  }
}

/** The next moment at which the server's clock shows this time of day. */
function findNextTime(timeOfDay: number) {
  const { serverTime } = gameData
  const secondsSinceMidnight = serverTime.getZeroPassTime()
  const midnight = serverTime.getSystemTimeSec() - secondsSinceMidnight
  const isOverToday = secondsSinceMidnight >= timeOfDay
  return midnight + timeOfDay + (isOverToday ? DAY : 0)
}

function isBeforeMorning(time: number) {
  return gameData.serverTime.getZeroPassTime(time) <= MORNING
}

function delayUntilMorning(time: number) {
  return time + Math.max(0, MORNING - gameData.serverTime.getZeroPassTime(time))
}

function shouldSchedule({ switchIndex }: PhoneNotification, time: number) {
  const isSwitchedOn = gameData.gameSetting.tongzhiList[switchIndex]
  return isSwitchedOn && time > gameData.serverTime.getSystemTimeSec() + MIN_NOTIFICATION_DELAY
}

/** Schedules nothing if the player has switched the notification off, or if its time is over or too close. */
function scheduleIfEnabled(notification: PhoneNotification, time: number) {
  if (shouldSchedule(notification, time)) schedule(notification, time)
}

/** The phone expects the date and the time of day in its own time zone. */
function schedule({ title, text }: PhoneNotification, time: number) {
  const { serverTime } = gameData
  const date = serverTime.getDate(time * 1000)
  const hour = serverTime.singleToDouble(date.getHours())
  const minute = serverTime.singleToDouble(date.getMinutes())
  facade.sdk.setNotify(title, text, serverTime.dateToString(date), hour, minute)
}
