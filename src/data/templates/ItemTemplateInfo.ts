import { facade } from '../../core/roots'
import { bool, i8, i16, i32, str, times, wireRecord } from '../../net/wire'
import { triggerList } from '../TriggerInfo'
import type { BaseTemplateInfo } from './BaseTemplateInfo'

/** A kind of item. */
export class ItemTemplateInfo
  extends wireRecord({
    /** See `CategoryType`. */
    categoryId: i32,
    templateId: i32,
    name: str,
    /** The figure that is shown when a character wears the item. */
    _picPath: i32,
    iconPath: i32,
    descriptionKey: str,
    quality: i8,
    needLevel: i16,
    /** 0 stands for all careers. */
    needCareer: i8,
    /** An item with the price 0 cannot be sold, only thrown away. */
    sellPrice: i32,
    /** 0 if the item can neither be sold nor thrown away. */
    sellType: i8,
    /** The meaning of each value depends on the category. */
    propertys: times(8, i32),
    /** Run when the item is used. */
    triggers: triggerList,
    canBatchUse: bool,
    vaildDate: i32, // unused
  })
  implements BaseTemplateInfo
{
  private descript = ''

  /** Looked up on first use, because the descriptions may be loaded after the tables. */
  get description() {
    this.descript ||= facade.descriptTable.getDescript(this.descriptionKey)
    return this.descript
  }

  getPicPath() {
    return this._picPath
  }
}
