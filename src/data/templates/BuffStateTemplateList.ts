import { i32, wireRecord } from '../../net/wire'
import { digitList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A buff state: what a buff does to the character that has it. */
export class BuffStateTemplateInfo extends wireRecord({
  id: i32,
  /** The meaning of `effect`: 1 is the id of a visual effect, 3 the size of the character in percent. */
  type: i32,
  /** 1 rooted, 2 disarmed, 4 silenced, 5 hidden, 6 feared, 7 invincible, 8 translucent, 9 cannot collect. */
  states: digitList,
  effect: i32,
  /** If a character has several effects, the one with the highest priority is shown. */
  priority: i32,
}) {}

export class BuffStateTemplateList extends TemplateList {
  private readonly list = new Map<number, BuffStateTemplateInfo>()

  override parseItem() {
    const info = new BuffStateTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getTemplate(id: number) {
    return this.list.get(id)
  }
}
