import { toInt } from '../core/toInt'
import { i8, i16, i32, list, record, str, times, wireRecord } from '../net/wire'

const PARAM_COUNT = 4
/** A trigger that is written as a text has at least this many fields. */
const MIN_TEXT_FIELDS = 4 + PARAM_COUNT

/** A trigger: a scripted step in the game's tables, such as walking to an NPC, opening a panel or showing a tip. */
export class TriggerInfo extends wireRecord({
  // See `TriggerEventType`
  type: i8,
  action: i16,
  /** Triggers of one group run together. The next group waits for an event. */
  group: i8,
  /** A text that the action shows. */
  descript: str,
  params: { ...times(PARAM_COUNT, i32), initial: (): number[] => [] },
}) {
  /** Reads a trigger from a text that contains its fields, separated by "$". */
  initWithString(text: string) {
    const fields = text.split('$')
    if (fields.length < MIN_TEXT_FIELDS) throw new Error(`TriggerInfo param error:${text}`)
    const [type, action, group, descript, ...params] = fields
    this.type = toInt(type!)
    this.action = toInt(action!)
    this.group = toInt(group!)
    this.descript = descript!
    this.params = params.slice(0, PARAM_COUNT).map(toInt)
    return this
  }
}

/** The triggers of a template row. */
export const triggerList = list(i32, record(TriggerInfo))
