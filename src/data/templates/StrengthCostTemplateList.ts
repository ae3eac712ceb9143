import { u8, u32, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The price of strengthening a piece of equipment to a level. */
export class StrengthCostTemplateInfo extends wireRecord({
  strengthLevel: u8,
  needCopper: u32,
  items: itemList,
}) {}

/** The prices of strengthening. */
export class StrengthCostTemplateList extends TemplateList {
  private readonly list = new Map<number, StrengthCostTemplateInfo>()

  override parseItem() {
    const info = new StrengthCostTemplateInfo().readFrom(this._data)
    this.list.set(info.strengthLevel, info)
  }

  getCost(strengthLevel: number) {
    return this.list.get(strengthLevel)
  }
}
