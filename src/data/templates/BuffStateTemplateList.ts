import { i32, wireRecord } from '../../net/wire'
import { digitList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** What a buff state does to the fighter that has it. */
export class BuffStateTemplateInfo extends wireRecord({
  id: i32,
  /** How `effect` is read: 1 an effect on the fighter, 3 the size of its figure in percent. */
  type: i32,
  /** 1 rooted, 2 disarmed, 4 silenced, 5 hidden, 6 feared, 7 invincible, 8 translucent, 9 cannot collect. */
  states: digitList,
  effect: i32,
  /** Of several effects at once the one with the highest priority shows. */
  priority: i32,
}) {}

/** The buff states. */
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
