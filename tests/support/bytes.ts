import { ByteArray } from '../../src/net/ByteArray'

/**
 * Literal bytes, written without the wire records that they are to prove: hexadecimal digits as they are, with
 * blanks between fields, and texts in quotes with their 16-bit length in front.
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
