import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { LevelType } from '../../../data/LevelType'
import { hasLevel } from './Check'
import { listBossTimes } from './copies'

const MINUTE = 60
const HOUR = 3600
const DAY = 24 * HOUR
/** Nobody is woken by a copy. */
const MORNING = 10 * HOUR
/** What comes sooner needs no notice. */
const SOON = MINUTE
const EVENTS_LEVEL = 45

interface Notice {
  /** Its switch, by its place among the settings. */
  setting: number
  title: string
  text: string
}

const ROAD: Notice = {
  setting: 0,
  title: '修仙之路挑战',
  text: '您有20次副本挑战机会啦，快来赢取海量奖励！',
}
const BOSSES: Notice = { setting: 1, title: '挑战BOSS', text: '快来推倒BOSS，爆七大外观装备！' }
const CROP: Notice = { setting: 2, title: '收获种植奖励', text: '仙园作物成熟啦，赶紧上来收获吧！' }
/** Five minutes before each event, by the time of day. */
const EVENTS: readonly (Notice & { time: number })[] = [
  {
    setting: 3,
    time: 20 * HOUR + 55 * MINUTE,
    title: '家族大战',
    text: '家族荣誉之战，等你来守护！',
  },
  {
    setting: 4,
    time: 10 * HOUR + 25 * MINUTE,
    title: '全民精彩活动',
    text: '全民捉妖、全民寻宝活动开启啦，快来捉妖抢宝物！',
  },
  {
    setting: 5,
    time: 14 * HOUR + 25 * MINUTE,
    title: '天宫精彩活动',
    text: '天宫幻境、天宫悬赏活动开启啦，快来悬赏拿大奖！',
  },
]

/**
 * What the phone shows while nobody plays. Times are in seconds of the server's clock; those of one role stay while
 * another one plays that is too young for them.
 */
export class PhoneNotices {
  /** When all entries to the road of cultivation are back. */
  private xiuxianMaxTime = 0
  /** When the last of the player's own bosses is back. */
  private bossMaxTime = 0
  private eventTimes: readonly number[] = []

  constructor() {
    const { statInfo } = gameData
    statInfo.addEventListener(EventNames.stat_copyStat_update, () => this.updateRoad(), this)
    statInfo.addEventListener(EventNames.stat_copyEnter_update, ({ data }) => this.updateRoad(data), this)
  }

  /** Forgets what was planned before, and plans anew. */
  checkTongzhi() {
    facade.sdk.cleanNotify()
    if (hasLevel(EVENTS_LEVEL)) this.eventTimes = EVENTS.map(({ time }) => findNext(time))
    if (hasLevel(LevelType.bossLevel)) this.bossMaxTime = Math.max(0, ...listBossTimes())

    let isMorningTaken = false
    if (isWanted(ROAD, this.xiuxianMaxTime)) {
      isMorningTaken = isEarly(this.xiuxianMaxTime)
      this.xiuxianMaxTime = notBeforeMorning(this.xiuxianMaxTime)
      plan(ROAD, this.xiuxianMaxTime)
    }
    // One notice in the morning is enough.
    if (isWanted(BOSSES, this.bossMaxTime) && !(isMorningTaken && isEarly(this.bossMaxTime))) {
      plan(BOSSES, notBeforeMorning(this.bossMaxTime))
    }
    planIfWanted(CROP, gameData.homeInfo.getRipeTime())
    for (const [i, time] of this.eventTimes.entries()) planIfWanted(EVENTS[i]!, time)
  }

  private updateRoad(copyId?: number) {
    const { XIUXIAN_COPYID, COPYXIUXIANRESET_CD } = gameData.allTemplates.copyTemplateList
    if (!hasLevel(LevelType.xiuxianCopyLevel) || (copyId ?? XIUXIAN_COPYID) !== XIUXIAN_COPYID) return
    const now = gameData.serverTime.getSystemTimeSec()
    this.xiuxianMaxTime = now + gameData.statInfo.countEntries(XIUXIAN_COPYID) * COPYXIUXIANRESET_CD
  }
}

/** When it is that time of the day again. */
function findNext(timeOfDay: number) {
  const { serverTime } = gameData
  const passed = serverTime.getZeroPassTime()
  return serverTime.getSystemTimeSec() - passed + timeOfDay + (passed >= timeOfDay ? DAY : 0)
}

function isEarly(time: number) {
  return gameData.serverTime.getZeroPassTime(time) <= MORNING
}

function notBeforeMorning(time: number) {
  return time + Math.max(0, MORNING - gameData.serverTime.getZeroPassTime(time))
}

function isWanted({ setting }: Notice, time: number) {
  return gameData.gameSetting.tongzhiList[setting] && time > gameData.serverTime.getSystemTimeSec() + SOON
}

function planIfWanted(notice: Notice, time: number) {
  if (isWanted(notice, time)) plan(notice, time)
}

/** The phone has its own calendar. */
function plan({ title, text }: Notice, time: number) {
  const { serverTime } = gameData
  const date = serverTime.getDate(time * 1000)
  const [hour, minute] = [date.getHours(), date.getMinutes()].map(part => serverTime.singleToDouble(part))
  facade.sdk.setNotify(title, text, serverTime.dateToString(date), hour!, minute!)
}
