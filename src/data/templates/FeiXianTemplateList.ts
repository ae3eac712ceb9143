import { gameData } from '../../core/roots'
import { i8, i16, i32, str, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** A goal of a role's first week. */
export class FeiXianTemplateInfo extends wireRecord({
  id: i32,
  /** What it counts; also the key of its claim. */
  type: i16,
  /** The day on whose page it stands, 1 to 7. */
  days: i32,
  condition: i32,
  content: str,
  /** The award of the whole page. */
  awardList: itemList,
  picPath: str,
  typeAwardList: itemList,
  needNums: i32,
  deploy: triggerList,
  /** Not 0: it stands on its page only when that day is this week day, 1 Monday to 7 Sunday. */
  weeks: i8,
}) {}

/** The goals of the first week, a page a day. */
export class FeiXianTemplateList extends TemplateList {
  /** The pages, and which of them are open. */
  readonly typeList: number[] = []
  countDownTypeList: number[] = []
  readonly infoList = new Map<number, FeiXianTemplateInfo[]>()

  override parseItem() {
    const info = new FeiXianTemplateInfo().readFrom(this._data)
    if (!this.infoList.has(info.days)) this.typeList.push(info.days)
    fileUnder(this.infoList, info.days, info)
  }

  getCountDownTypeList() {
    const today = gameData.serverTime.getDayByCreatRoleTime()
    this.countDownTypeList = this.typeList.filter(day => day <= today)
    return this.countDownTypeList
  }
}
