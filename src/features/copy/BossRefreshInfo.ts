import type { ByteArray } from '../../net/ByteArray'

/** Whether a world boss is there, as the server last told. */
export class BossRefreshInfo {
  bossId = 0
  fleshState = 0

  /** The id stands in front of the payload, where it finds the record that is updated. */
  init(id: number, data: ByteArray) {
    this.bossId = id
    this.fleshState = data.readInt()
  }
}
