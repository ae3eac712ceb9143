import { i8, i16, i32, list, record, str, times, wireRecord } from '../net/wire'

const TEXT_FIELDS = 8

/** One scripted step that game data attaches to what the player touches: walk there, open this, say that. */
export class TriggerInfo extends wireRecord({
  type: i8,
  action: i16,
  group: i8,
  descript: str,
  params: { ...times(4, i32), initial: (): number[] => [] },
}) {
  /** The form in which texts carry a step: its fields in order, between "$" signs. */
  initWithString(text: string) {
    const fields = text.split('$')
    if (fields.length < TEXT_FIELDS) throw new Error(`TriggerInfo param error:${text}`)
    const [type, action, group, descript, ...params] = fields
    this.type = Number.parseInt(type!, 10)
    this.action = Number.parseInt(action!, 10)
    this.group = Number.parseInt(group!, 10)
    this.descript = descript!
    this.params = params.slice(0, 4).map(param => Number.parseInt(param, 10))
    return this
  }
}

/** How template rows carry their steps. */
export const triggerList = list(i32, record(TriggerInfo))
