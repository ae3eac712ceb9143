import { filled, type RecordClass } from '../../src/net/wire'

/** Rows of one kind. What a row leaves out is 0, empty or no. */
export function rows<T extends object>(type: RecordClass<T>, values: readonly Partial<T>[]) {
  return values.map(value => filled(type, value))
}
