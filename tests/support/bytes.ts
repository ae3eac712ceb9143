import { ByteArray } from '../../src/net/ByteArray'

/**
 * Makes a byte array from a literal, so that a test of a message format does not depend on the code that it tests.
 * Hexadecimal digits stand for themselves, with blanks between fields. A text in quotes gets its length in 16 bits in
 * front.
 *
 *     bytes(`00000007 "1,2" ff`)
 */
export function bytes(literal: string) {
  const values: number[] = []
  for (const [, text, hex] of literal.matchAll(/"([^"]*)"|([\da-f]{2})/g)) {
    if (hex) {
      values.push(Number.parseInt(hex, 16))
      continue
    }
    const encoded = new TextEncoder().encode(text)
    values.push(encoded.length >> 8, encoded.length & 0xff, ...encoded)
  }
  const array = new ByteArray()
  array.initFromBytes(values)
  return array
}
