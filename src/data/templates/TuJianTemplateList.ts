import { i8, i32, str, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** From this id on a row is a page of the atlas, whose id is also the kind of the appearances on it. */
const FIRST_PAGE_ID = 10000

/** A collection of appearances that gives properties as it grows. */
export class TuJianTemplateInfo extends wireRecord({
  id: i32,
  type: i8,
  name: str,
  iconPath: str,
  /** Of an outfit set: appearance kind, template id, and the template id that women wear. */
  fashionIdList: itemList,
  /** Threshold, property id, value. */
  propertyList: itemList,
  /** The way to where the pieces are got. */
  deploy: triggerList,
}) {}

/** The pages of the atlas and the outfit sets. */
export class TuJianTemplateList extends TemplateList {
  readonly tuJianList: TuJianTemplateInfo[] = []
  readonly huanZhuangList: TuJianTemplateInfo[] = []

  override parseItem() {
    this.add(new TuJianTemplateInfo().readFrom(this._data))
  }

  add(info: TuJianTemplateInfo) {
    const list = info.id >= FIRST_PAGE_ID ? this.tuJianList : this.huanZhuangList
    list.push(info)
  }

  getTuJianList() {
    return this.tuJianList
  }

  getHuanZhuangList() {
    return this.huanZhuangList
  }
}
