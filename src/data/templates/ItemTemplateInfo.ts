import { facade } from '../../core/roots'
import { bool, i8, i16, i32, str, times, wireRecord } from '../../net/wire'
import { triggerList } from '../TriggerInfo'
import type { BaseTemplateInfo } from './BaseTemplateInfo'

/** An item of the game. */
export class ItemTemplateInfo
  extends wireRecord({
    /** It decides which kind of row this is. */
    categoryId: i32,
    templateId: i32,
    name: str,
    /** The figure that wearing it shows. */
    _picPath: i32,
    iconPath: i32,
    descriptionKey: str,
    quality: i8,
    needLevel: i16,
    /** 0 is any. */
    needCareer: i8,
    /** Without a price it can only be thrown away. */
    sellPrice: i32,
    /** 0: it can be neither sold nor thrown away. */
    sellType: i8,
    /** What each means depends on the category. */
    propertys: times(8, i32),
    /** What using it does. */
    triggers: triggerList,
    canBatchUse: bool,
    vaildDate: i32,
  })
  implements BaseTemplateInfo
{
  private descript = ''

  /** Looked up when it is first read: the descriptions load beside the tables and may come later. */
  get description() {
    this.descript ||= facade.descriptTable.getDescript(this.descriptionKey)
    return this.descript
  }

  getPicPath() {
    return this._picPath
  }
}
