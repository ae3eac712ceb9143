import type { AllTemplates } from '../../src/data/AllTemplates'
import { filled, type RecordClass, type WireRecord } from '../../src/net/wire'

/** What a file adds to the client's tables. */
export type Tables = { readonly [name in keyof AllTemplates]?: readonly WireRecord[] }

/** Rows of one kind. What a row leaves out is 0, empty or no. */
export function rows<T extends object>(type: RecordClass<T>, values: readonly Partial<T>[]) {
  return values.map(value => filled(type, value))
}
