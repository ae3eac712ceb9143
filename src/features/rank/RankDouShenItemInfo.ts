import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { i16, i32, num64, wireRecord } from '../../net/wire'
import type { StyleList } from '../../render/CharacterInfo'
import { styleList } from '../player/PlayerRecords'
import { withPlayerInfo } from './rankFigures'

const { style_ShenBin: GOD_WEAPON, style_Weapon: WEAPON, style_Wind: WING } = CommonStaticType

// The first byte of a row in the duel ranking says whether an NPC guard or a player holds the rank.
const RANK_HELD_BY_GUARD = 0
const RANK_HELD_BY_PLAYER = 1

const GUARD_NAME = '守关者'
/** The server id of NPC guards, who belong to no server. */
const NO_SERVER = -1
/** Appearance of the NPC guards on the first three ranks. All other guards look like beginners. */
const TOP_GUARD_STYLES: Readonly<Record<number, StyleList>> = {
  1: { [GOD_WEAPON]: 2, [WING]: 10 },
  2: { [GOD_WEAPON]: 1, [WING]: 7 },
  3: { [GOD_WEAPON]: 1, [WING]: 4 },
}
/** The beginners' weapon of each career, by its template id. */
const BEGINNER_WEAPONS: Readonly<Record<number, number>> = { 1: 180001, 2: 180101 }

/** A row of the duel ranking: a player, or an NPC guard until a player has taken the rank. */
export class RankDouShenItemInfo extends withPlayerInfo(
  wireRecord({
    /** 0 for an NPC guard. */
    userId: num64,
    level: i16,
    serverId: i32,
    rank: i32,
    totalHp: num64,
    combat: i32,
    career: i32,
    nick: nameStr,
    styles: styleList,
  }),
) {
  /** If an NPC guard holds the rank, the message contains nothing but the rank. */
  override readFrom(bytes: ByteArray) {
    const isGuard = bytes.readByte() === RANK_HELD_BY_GUARD
    if (!isGuard) return super.readFrom(bytes)
    this.rank = bytes.readInt()
    this.setPlayerInfo()
    return this
  }

  override writeTo(bytes: ByteArray) {
    const isGuard = this.userId === 0
    bytes.writeByte(isGuard ? RANK_HELD_BY_GUARD : RANK_HELD_BY_PLAYER)
    if (isGuard) bytes.writeInt(this.rank)
    else super.writeTo(bytes)
  }

  /** Fills in the data of the NPC guard who holds this rank. */
  setPlayerInfo() {
    const guard = gameData.allTemplates.douShenTemplateList.getInfoByRank(this.rank)
    this.level = guard?.level ?? 0
    this.totalHp = guard?.hp ?? 0
    this.combat = guard?.fight ?? 0
    this.nick = GUARD_NAME
    this.serverId = NO_SERVER
    // The careers 1 and 2 alternate.
    this.career = (this.rank % 2) + 1
    const beginnerStyles = { [WEAPON]: BEGINNER_WEAPONS[this.career]!, [WING]: 1 }
    this.styles = TOP_GUARD_STYLES[this.rank] ?? beginnerStyles
  }
}
