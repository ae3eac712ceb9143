import { gameData } from '../../core/roots'
import { i8, i16, i32, str, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { itemList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** A goal for a new character's first week. */
export class FeiXianTemplateInfo extends wireRecord({
  id: i32,
  /** What the goal counts. Its progress and its claimed reward are stored by this type. */
  type: i16,
  /** The day to whose page the goal belongs, 1 to 7. */
  days: i32,
  /** The count that the goal requires. */
  condition: i32,
  content: str,
  /** The reward for the whole page. */
  awardList: itemList,
  picPath: str,
  /** The reward for this goal. */
  typeAwardList: itemList,
  needNums: i32, // unused
  /** Triggers that lead the player to the goal. */
  deploy: triggerList,
  /** If not 0, the goal is shown only if its day falls on this weekday (1 is Monday, 7 is Sunday). */
  weeks: i8,
}) {}

/** The goals of the first week. Each day has a page. */
export class FeiXianTemplateList extends TemplateList {
  /** The days of the first week that have goals, and so a page in the panel. */
  readonly typeList: number[] = []
  countDownTypeList: number[] = [] // the last result of `getCountDownTypeList`
  readonly infoList = new Map<number, FeiXianTemplateInfo[]>()

  override parseItem() {
    const info = new FeiXianTemplateInfo().readFrom(this._data)
    if (!this.infoList.has(info.days)) this.typeList.push(info.days)
    addToList(this.infoList, info.days, info)
  }

  /** The days whose page of goals is open: all up to today, counted from the character's creation. */
  getCountDownTypeList() {
    const today = gameData.serverTime.getDayByCreatRoleTime()
    this.countDownTypeList = this.typeList.filter(day => day <= today)
    return this.countDownTypeList
  }
}
