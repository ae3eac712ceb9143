import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { ByteArray } from '../../net/ByteArray'
import { nameText } from '../../net/nameText'
import { i16, i32, num64, wireRecord } from '../../net/wire'
import type { StyleList } from '../../render/CharacterInfo'
import { styleList } from '../player/PlayerRecords'
import { figured } from './rankFigures'

const { style_ShenBin: GOD_WEAPON, style_Weapon: WEAPON, style_Wind: WING } = CommonStaticType

const GUARD = 0
const PLAYER = 1

/** Appearance of the guards on the first three places. All others look like beginners. */
const TOP_GUARDS: Readonly<Record<number, StyleList>> = {
  1: { [GOD_WEAPON]: 2, [WING]: 10 },
  2: { [GOD_WEAPON]: 1, [WING]: 7 },
  3: { [GOD_WEAPON]: 1, [WING]: 4 },
}
/** Template ids of weapons, by career. */
const GUARD_WEAPONS = [0, 180001, 180101]

/** A place in the duel ranking: a player, or an NPC guard until a player has taken the place. */
export class RankDouShenItemInfo extends figured(
  wireRecord({
    /** 0 for a guard. */
    userId: num64,
    level: i16,
    serverId: i32,
    rank: i32,
    totalHp: num64,
    combat: i32,
    career: i32,
    nick: nameText,
    styles: styleList,
  }),
) {
  override readFrom(bytes: ByteArray) {
    if (bytes.readByte() !== GUARD) return super.readFrom(bytes)
    this.rank = bytes.readInt()
    this.setPlayerInfo()
    return this
  }

  override writeTo(bytes: ByteArray) {
    bytes.writeByte(this.userId === 0 ? GUARD : PLAYER)
    if (this.userId === 0) bytes.writeInt(this.rank)
    else super.writeTo(bytes)
  }

  /** Fills in the guard of this place. */
  setPlayerInfo() {
    const guard = gameData.allTemplates.douShenTemplateList.getInfoByRank(this.rank)
    this.level = guard?.level ?? 0
    this.totalHp = guard?.hp ?? 0
    this.combat = guard?.fight ?? 0
    this.nick = '守关者'
    this.serverId = -1
    this.career = (this.rank % 2) + 1
    this.styles = TOP_GUARDS[this.rank] ?? { [WEAPON]: GUARD_WEAPONS[this.career]!, [WING]: 1 }
  }
}
