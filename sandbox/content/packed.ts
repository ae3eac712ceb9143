import { deflateSync } from 'fflate'
import type { ByteArray } from '../../src/net/ByteArray'
import { packed } from '../../src/net/wire'

/** The size of the buffer in bytes. No file of the sandbox needs as much before compression. */
const BUFFER_SIZE = 1 << 24

/** Compresses what `write` writes, in the format that the client reads. */
export function deflated(write: (out: ByteArray) => void) {
  return deflateSync(packed(write, BUFFER_SIZE), { level: 9 })
}
