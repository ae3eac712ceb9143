import { deflateSync } from 'fflate'
import type { ByteArray } from '../../src/net/ByteArray'
import { packed } from '../../src/net/wire'

/** In bytes. More than any file of the sandbox needs before compression. */
const BUFFER_SIZE = 1 << 24

/** Compresses what `write` writes, in the format that the client reads. */
export function deflated(write: (out: ByteArray) => void) {
  return deflateSync(packed(write, BUFFER_SIZE), { level: 9 })
}
