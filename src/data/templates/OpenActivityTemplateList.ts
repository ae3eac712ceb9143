import { gameData } from '../../core/roots'
import { i32, str, u8, u16, wireRecord } from '../../net/wire'
import { itemList, itemLists } from '../compactTexts'
import { TemplateList } from './TemplateList'

// Values of `showType`. Those up to LAST_TAB_TYPE are tabs of the window for a new server's events
const LAST_TAB_TYPE = 100
const APPEARANCE_RUSH_TYPE = 30
const LOGIN_GIFT_TYPE = 101
const RECHARGE_GIFT_TYPE = 102
const HOLIDAY_SIGN_IN_TYPE = 111

/** A reward of an event for new servers or of a holiday event, with the time in which the event runs. */
export class OpenActivityTemplateInfo extends wireRecord({
  id: i32,
  title: str,
  /** The event to which the reward belongs. */
  showType: i32,
  /** What the reward requires, depending on the event: a companion and its stars, an amount paid, or a rank. */
  conditionList: itemList,
  /** The rewards for each range of ranks. Most events have only one list. */
  awardGroups: itemLists(';'),
  // Days of the server; day 1 is its first. The end day is not included.
  openServerBegin: u16,
  openServerEnd: u16,
  // In seconds of server time
  beginDate: i32,
  endDate: i32,
  /** For weekly events the weekday: 1 is Monday, 7 is Sunday. Otherwise 0. */
  weeks: u8,
  agentIdList: str, // unused
  property1: str, // unused
}) {
  /** The reward, or that of the first range of ranks. */
  get awardList() {
    return this.awardGroups[0] ?? []
  }
}

/** The events for new servers and for holidays, and which of them run now. */
export class OpenActivityTemplateList extends TemplateList {
  readonly list: OpenActivityTemplateInfo[] = []
  readonly waiXingChongJieList = new Map<number, OpenActivityTemplateInfo>() // appearance rush
  private readonly holidaySignList: OpenActivityTemplateInfo[] = []

  // The running events, as of the last call of `updateList`
  typeList: number[] = []
  /** The tabs whose event ends within a day. */
  countDownTypeList: number[] = []
  openInfoList: OpenActivityTemplateInfo[] = []
  loginGiftList: OpenActivityTemplateInfo[] = []
  openLeiChongList: OpenActivityTemplateInfo[] = [] // the recharge gifts of a server's first day

  override parseItem() {
    const info = new OpenActivityTemplateInfo().readFrom(this._data)
    this.list.push(info)
    if (info.showType === APPEARANCE_RUSH_TYPE) this.waiXingChongJieList.set(info.id, info)
    if (info.showType === HOLIDAY_SIGN_IN_TYPE) this.holidaySignList.push(info)
  }

  getHolidaySignList() {
    return this.holidaySignList
  }

  /** Lists the events that run now. */
  updateList() {
    this.typeList = []
    this.countDownTypeList = []
    this.openInfoList = []
    this.loginGiftList = []
    this.openLeiChongList = []
    const { serverTime } = gameData
    const now = serverTime.getSystemTimeSec()
    const today = serverTime.getWeekDay()
    for (const info of this.list) {
      const serverBegin = serverTime.getTimesByDay(info.openServerBegin)
      const serverEnd = serverTime.getTimesByDay(info.openServerEnd)
      if (now < serverBegin || now >= serverEnd) continue
      if (info.weeks === today) this.addWeeklyEvent(info)
      if (info.weeks === 0 && now >= info.beginDate && now < info.endDate) {
        const secondsLeft = Math.min(info.endDate, serverEnd) - now
        this.addRunningEvent(info, secondsLeft <= serverTime.secondsOfDay)
      }
    }
  }

  /** A weekly event ends today, so its tab counts down, unless the tab is already listed for another event. */
  private addWeeklyEvent(info: OpenActivityTemplateInfo) {
    const isNewTab = !this.typeList.includes(info.showType)
    this.addTab(info, isNewTab)
  }

  private addRunningEvent(info: OpenActivityTemplateInfo, endsSoon: boolean) {
    if (info.showType === LOGIN_GIFT_TYPE) this.loginGiftList.push(info)
    else if (info.showType === RECHARGE_GIFT_TYPE) this.openLeiChongList.push(info)
    else if (info.showType >= 1 && info.showType <= LAST_TAB_TYPE) this.addTab(info, endsSoon)
  }

  private addTab(info: OpenActivityTemplateInfo, endsSoon: boolean) {
    const { showType } = info
    if (!this.typeList.includes(showType)) this.typeList.push(showType)
    if (endsSoon && !this.countDownTypeList.includes(showType)) this.countDownTypeList.push(showType)
    this.openInfoList.push(info)
  }
}
