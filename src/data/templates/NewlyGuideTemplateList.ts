import { i8, i16, i32, wireRecord } from '../../net/wire'
import { numberList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A step of the novice guide: an area of the screen that the player is asked to touch. */
export class NewlyGuideTemplateInfo extends wireRecord({
  id: i32,
  x: i16,
  y: i16,
  w: i16,
  h: i16,
  movieType: i8, // unused
  /** What happens after the touch. */
  callbackType: i32,
  /** The next step; 0 for the last one. */
  nextId: i32,
  param: numberList,
}) {}

/** The steps of the novice guide. */
export class NewlyGuideTemplateList extends TemplateList {
  private readonly list = new Map<number, NewlyGuideTemplateInfo>()

  override parseItem() {
    const info = new NewlyGuideTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getTemplate(id: number) {
    return this.list.get(id)
  }
}
