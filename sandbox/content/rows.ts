import type { AllTemplates } from '../../src/data/AllTemplates'
import { filled, type RecordClass, type WireRecord } from '../../src/net/wire'

/** The rows that a file adds to the client's tables. */
export type Tables = { readonly [name in keyof AllTemplates]?: readonly WireRecord[] }

/** Makes rows of one class. Fields that are left out are 0, false or empty. */
export function rows<T extends object>(type: RecordClass<T>, values: readonly Partial<T>[]) {
  return values.map(value => filled(type, value))
}
