import type { ByteArray } from '../../net/ByteArray'
import { u8, u16, wireRecord } from '../../net/wire'
import { propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The properties that a strengthening level adds to equipment of a category. */
export class StrengthPropertyTemplateInfo extends wireRecord({
  strengthLevel: u8,
  categoryId: u16,
  propertyAdd: propertyList,
}) {}

/** The properties that strengthening adds to equipment, by category and level. */
export class StrengthPropertyTemplateList extends TemplateList {
  readonly list = new Map<number, Map<number, StrengthPropertyTemplateInfo>>()
  MAX_STRENGTH_LEVEL = 0

  override init(data: ByteArray) {
    this.list.clear()
    super.init(data)
  }

  override parseItem() {
    const info = new StrengthPropertyTemplateInfo().readFrom(this._data)
    const levels = this.list.get(info.categoryId) ?? new Map<number, StrengthPropertyTemplateInfo>()
    this.list.set(info.categoryId, levels.set(info.strengthLevel, info))
    this.MAX_STRENGTH_LEVEL = Math.max(this.MAX_STRENGTH_LEVEL, info.strengthLevel)
  }

  getInfo(categoryId: number, strengthLevel: number) {
    return this.list.get(categoryId)?.get(strengthLevel)
  }
}
