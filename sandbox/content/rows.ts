import type { AllTemplates } from '../../src/data/AllTemplates'
import { filled, type RecordClass, type WireRecord } from '../../src/net/wire'

/** The rows that a file adds to the client's tables. */
export type Tables = { readonly [name in keyof AllTemplates]?: readonly WireRecord[] }

/** An end date that is never reached, in seconds. */
export const FOR_EVER = 0x7fffffff

/** The highest level in rows for players of any level. No player reaches it. */
export const NO_MAX_LEVEL = 999

/** The numbers from 1 to `count`, for tables with a row for each level, rank or day. */
export const numbersUpTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

/** Makes rows of one class. Fields that are left out are 0, false or empty. */
export function rows<T extends object>(type: RecordClass<T>, values: readonly Partial<T>[]) {
  return values.map(value => filled(type, value))
}
