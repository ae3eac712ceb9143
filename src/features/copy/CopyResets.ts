import { ResettableCopy } from '../../data/templates/CopyTemplateList'
import type { ByteArray } from '../../net/ByteArray'
import { i32, list, record, u8, wireRecord } from '../../net/wire'

/** A divine general (神将), a boss for one player. `time` is when it respawns, in seconds of server time. */
export class GodBossState extends wireRecord({ copyId: i32, monsterId: i32, time: i32 }) {}

const godBosses = list(u8, record(GodBossState))

/**
 * How often copies of one type can still be reset today. For the divine generals, `left` is how many fights the player
 * can still pay for.
 */
export class CopyResets extends wireRecord({ type: i32, left: u8 }) {
  /** Only sent for the divine generals. */
  bosses: GodBossState[] = []

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    if (this.type === ResettableCopy.divineGenerals) this.bosses = godBosses.read(bytes)
    // For the sky tower, a count follows that has no meaning.
    if (this.type === ResettableCopy.skyTower) bytes.readUByte()
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    if (this.type === ResettableCopy.divineGenerals) godBosses.write(bytes, this.bosses)
    if (this.type === ResettableCopy.skyTower) bytes.writeByte(0)
  }
}
