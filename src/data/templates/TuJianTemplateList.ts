import { i8, i32, str, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** Rows from this id on are pages of the atlas, those below are outfit sets. */
const FIRST_ATLAS_PAGE_ID = 10000

/** A page of the atlas or an outfit set: a collection that gives more properties the more parts the player owns. */
export class TuJianTemplateInfo extends wireRecord({
  id: i32,
  type: i8, // unused
  name: str,
  iconPath: str,
  /** The parts of an outfit set. Each has its kind, the id of the outfit, and the id of the outfit for women. */
  fashionIdList: itemList,
  /**
   * The bonuses. Each has a threshold, the id of a property and its value. The threshold of an outfit set is a number
   * of parts, that of an atlas page the stars that all its cards must have.
   */
  propertyList: itemList,
  /** Triggers that lead the player to the place where the parts are available. */
  deploy: triggerList,
}) {}

/** The pages of the atlas and the outfit sets. */
export class TuJianTemplateList extends TemplateList {
  readonly tuJianList: TuJianTemplateInfo[] = [] // pages of the atlas
  readonly huanZhuangList: TuJianTemplateInfo[] = [] // outfit sets

  override parseItem() {
    this.add(new TuJianTemplateInfo().readFrom(this._data))
  }

  add(info: TuJianTemplateInfo) {
    const list = info.id >= FIRST_ATLAS_PAGE_ID ? this.tuJianList : this.huanZhuangList
    list.push(info)
  }

  getTuJianList() {
    return this.tuJianList
  }

  getHuanZhuangList() {
    return this.huanZhuangList
  }
}
