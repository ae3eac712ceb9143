import { i8, i16, i32, str, wireRecord } from '../../net/wire'
import { ColorType } from '../ColorType'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A treasure box that club members dig up and help each other to open. */
export class FamilyTreasuresBoxTemplateInfo extends wireRecord({
  id: i16,
  /** The grade of the box, 1 to 3. */
  stage: i8,
  name: str,
  icon: i32,
  /** Seconds from digging up the box until it opens. */
  need_time: i32,
  common_award: itemList,
  /** The price of opening the box early: hundredths of a diamond for each started ten minutes that are left. */
  cost_per_10: i16,
  /** The price of digging up the box, in diamonds. */
  wabao_cost: i16,
  help_cd: i32, // seconds until the owner can ask for help again; only read by the server
}) {}

/** The colours of the boxes by grade, for labels and for notices. */
const BOX_COLORS_BY_GRADE = new Map([
  [1, { label: ColorType.green, notice: ColorType.lightGreenStr }],
  [2, { label: ColorType.nameBlue, notice: ColorType.blueStr }],
  [3, { label: ColorType.purple, notice: ColorType.purpleStr }],
])

/** The treasure boxes. */
export class FamilyTreasuresBoxTemplateList extends TemplateList {
  private readonly list = new Map<number, FamilyTreasuresBoxTemplateInfo>()

  override parseItem() {
    const info = new FamilyTreasuresBoxTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getBoxInfoById(id: number) {
    return this.list.get(id)
  }

  getStageColor(id: number) {
    return this.getBoxColors(id)?.label
  }

  getNoticeBoxColor(id: number) {
    return this.getBoxColors(id)?.notice
  }

  private getBoxColors(id: number) {
    return BOX_COLORS_BY_GRADE.get(this.list.get(id)?.stage ?? 0)
  }
}
