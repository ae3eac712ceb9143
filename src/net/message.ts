import type { ByteArray } from './ByteArray'
import { type Fields, struct, type Values } from './wire'

/**
 * What travels under one code in one direction. It is declared once, and the client, the sandbox and the tests write
 * and read it from there. One whose tail depends on what came before is written by hand in this form.
 */
export interface Message<T> {
  readonly code: number
  read(bytes: ByteArray): T
  write(bytes: ByteArray, values: T): void
}

/** A plain sequence of fields, in this order. */
export function message<F extends Fields>(code: number, fields: F): Message<Values<F>> {
  return { code, ...struct(fields) }
}
