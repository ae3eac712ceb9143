import { deflateSync } from 'fflate'
import type { ByteArray } from '../../src/net/ByteArray'
import { packed } from '../../src/net/wire'

/** More than any file of the sandbox takes before it is packed. */
const ROOM = 1 << 24

/** What `write` leaves, packed as the client unpacks it. */
export function deflated(write: (out: ByteArray) => void) {
  return deflateSync(packed(write, ROOM), { level: 9 })
}
