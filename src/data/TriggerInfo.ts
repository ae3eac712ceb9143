import { i8, i16, i32, list, record, str, times, wireRecord } from '../net/wire'

const MIN_TEXT_FIELDS = 8

/** A trigger: a scripted step in the game's tables, such as walking to an NPC, opening a panel or showing a tip. */
export class TriggerInfo extends wireRecord({
  type: i8,
  action: i16,
  group: i8,
  descript: str,
  params: { ...times(4, i32), initial: (): number[] => [] },
}) {
  /** Reads a trigger from a text that contains its fields, separated by "$". */
  initWithString(text: string) {
    const fields = text.split('$')
    if (fields.length < MIN_TEXT_FIELDS) throw new Error(`TriggerInfo param error:${text}`)
    const [type, action, group, descript, ...params] = fields
    this.type = Number.parseInt(type!, 10)
    this.action = Number.parseInt(action!, 10)
    this.group = Number.parseInt(group!, 10)
    this.descript = descript!
    this.params = params.slice(0, 4).map(param => Number.parseInt(param, 10))
    return this
  }
}

/** The triggers of a template row. */
export const triggerList = list(i32, record(TriggerInfo))
