import { i8, i16, i32, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The rewards that players of an immortal rank (`id`) can recover after a missed day, and their price. */
export class ResRecoverTemplateInfo extends wireRecord({
  id: i8,
  exp: i32,
  /** The percentage of `exp` that is recovered for copper or for diamonds (gold), each with its price. */
  copperPrecent: i16,
  copperFee: i32,
  goldPrecent: i16,
  goldFee: i32,
  awardList: itemList,
}) {}

/** The recovery of missed days, by immortal rank. */
export class ResRecoverTemplateList extends TemplateList {
  private readonly list = new Map<number, ResRecoverTemplateInfo>()

  override parseItem() {
    const info = new ResRecoverTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getInfo(id: number) {
    return this.list.get(id)
  }
}
