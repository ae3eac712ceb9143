import { gameData } from '../../core/roots'
import { i32, str, u8, u16, wireRecord } from '../../net/wire'
import { itemList, itemLists } from '../compactTexts'
import { TemplateList } from './TemplateList'

const LAST_TAB = 100
const WAI_XING_CHONG_JIE = 30
const LOGIN_GIFT = 101
const LEI_CHONG = 102
const HOLIDAY_SIGN = 111

/** One award of an open-server or holiday activity, and when it can be had. */
export class OpenActivityTemplateInfo extends wireRecord({
  id: i32,
  title: str,
  /** Up to 100 a tab of the open-server window. */
  showType: i32,
  conditionList: itemList,
  /** The awards of each range of ranks; most activities have only one list. */
  awardGroups: itemLists(';'),
  // Days since the server was opened; the last one is out.
  openServerBegin: u16,
  openServerEnd: u16,
  // Seconds
  beginDate: i32,
  endDate: i32,
  /** 1 Monday to 7 Sunday, when it comes every week. */
  weeks: u8,
  agentIdList: str,
  property1: str,
}) {
  get awardList() {
    return this.awardGroups[0] ?? []
  }
}

/** The open-server and holiday activities, and which of them run now. */
export class OpenActivityTemplateList extends TemplateList {
  readonly list: OpenActivityTemplateInfo[] = []
  readonly waiXingChongJieList = new Map<number, OpenActivityTemplateInfo>()
  private readonly holidaySignList: OpenActivityTemplateInfo[] = []

  // As the last `updateList` found them
  typeList: number[] = []
  /** Kinds that end within a day. */
  countDownTypeList: number[] = []
  openInfoList: OpenActivityTemplateInfo[] = []
  loginGiftList: OpenActivityTemplateInfo[] = []
  openLeiChongList: OpenActivityTemplateInfo[] = []

  override parseItem() {
    const info = new OpenActivityTemplateInfo().readFrom(this._data)
    this.list.push(info)
    if (info.showType === WAI_XING_CHONG_JIE) this.waiXingChongJieList.set(info.id, info)
    if (info.showType === HOLIDAY_SIGN) this.holidaySignList.push(info)
  }

  getHolidaySignList() {
    return this.holidaySignList
  }

  updateList() {
    this.typeList = []
    this.countDownTypeList = []
    this.openInfoList = []
    this.loginGiftList = []
    this.openLeiChongList = []
    const { serverTime } = gameData
    const now = serverTime.getSystemTimeSec()
    const today = gameData.serverTime.getWeekDay()
    for (const info of this.list) {
      const finish = serverTime.getTimesByDay(info.openServerEnd)
      if (now < serverTime.getTimesByDay(info.openServerBegin) || now >= finish) continue
      if (info.weeks >= 1) {
        if (info.weeks === today) this.addTab(info, !this.typeList.includes(info.showType))
      } else if (now >= info.beginDate && now < info.endDate) {
        this.addRunning(info, now + serverTime.secondsOfDay >= Math.min(info.endDate, finish))
      }
    }
  }

  private addRunning(info: OpenActivityTemplateInfo, endsSoon: boolean) {
    if (info.showType === LOGIN_GIFT) this.loginGiftList.push(info)
    else if (info.showType === LEI_CHONG) this.openLeiChongList.push(info)
    else if (info.showType >= 1 && info.showType <= LAST_TAB) this.addTab(info, endsSoon)
  }

  private addTab(info: OpenActivityTemplateInfo, endsSoon: boolean) {
    const { showType } = info
    if (!this.typeList.includes(showType)) this.typeList.push(showType)
    if (endsSoon && !this.countDownTypeList.includes(showType)) this.countDownTypeList.push(showType)
    this.openInfoList.push(info)
  }
}
