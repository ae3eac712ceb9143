import type { ByteArray } from './ByteArray'
import { type Fields, struct, type Values } from './wire'

/**
 * The format of a message in one direction. It is declared once for the client, the sandbox and the tests. A message
 * whose later fields depend on earlier ones implements this interface by hand.
 */
export interface Message<T> {
  readonly code: number
  read(bytes: ByteArray): T
  write(bytes: ByteArray, values: T): void
}

/** Declares a message with these fields, in this order. */
export function message<F extends Fields>(code: number, fields: F): Message<Values<F>> {
  return { code, ...struct(fields) }
}
