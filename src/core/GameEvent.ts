import type { EventData } from '../data/EventData'
import type { EventNames } from '../data/EventNames'

type Names = typeof EventNames

/** The table of what events carry, by their codes. */
type DataByCode = { [K in keyof EventData as K extends keyof Names ? Names[K] : never]: EventData[K] }

/** What an event of that code carries. */
export type DataOf<Code extends number> = number extends Code
  ? // biome-ignore lint/suspicious/noExplicitAny: only who knows the code knows the data
    any
  : Code extends keyof DataByCode
    ? DataByCode[Code]
    : undefined

/** What every listener gets: the event's code, who dispatches it and what it carries. */
export class GameEvent<T = unknown> {
  constructor(
    readonly type: number,
    readonly target: unknown,
    readonly data: T,
  ) {}
}
