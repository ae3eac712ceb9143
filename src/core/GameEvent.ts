import type { EventData } from '../data/EventData'
import type { EventNames } from '../data/EventNames'

type CodeByName = typeof EventNames

/** The type of each event's data, by event code. */
type DataByCode = {
  [K in keyof EventData as K extends keyof CodeByName ? CodeByName[K] : never]: EventData[K]
}

/** The data type of an event code. */
export type DataOf<Code extends number> = number extends Code
  ? // biome-ignore lint/suspicious/noExplicitAny: the data type is known only for a literal code
    any
  : Code extends keyof DataByCode
    ? DataByCode[Code]
    : undefined

/** An event: its code (`type`), the dispatcher that sends it (`target`) and its data. */
export class GameEvent<T = unknown> {
  constructor(
    readonly type: number,
    readonly target: unknown,
    readonly data: T,
  ) {}
}
