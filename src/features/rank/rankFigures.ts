import { facade } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { type Fields, type RecordClass, type Values, type WireRecord, wireRecord } from '../../net/wire'
import type { StyleList } from '../../render/CharacterInfo'
import { FigurePlayerInfo } from '../player/FigurePlayerInfo'

/** Most rankings contain more data about the first three ranks. */
const TOP_RANK_COUNT = 3

/** What a ranking can contain about a player. */
interface RankedPlayer {
  styles: StyleList
  userId?: number
  serverId?: number
  nick?: string
  level?: number
  career?: number
  combat?: number
}

interface HasPlayerInfo {
  /** The player's data for drawing him, created on first use. A view may keep it after the ranking was cleared. */
  readonly playerInfo: FigurePlayerInfo
}

/** Adds fields to a record that are only sent for the first three ranks. */
export function withTopRankFields<T extends WireRecord & { rank: number }, TopFields extends Fields>(
  base: RecordClass<T>,
  fields: TopFields,
): RecordClass<T & Values<TopFields>>
export function withTopRankFields(base: RecordClass<WireRecord & { rank: number }>, fields: Fields) {
  const TopRecord = wireRecord(fields)
  return class extends base {
    constructor() {
      super()
      Object.assign(this, new TopRecord())
    }

    override readFrom(bytes: ByteArray) {
      super.readFrom(bytes)
      if (this.rank <= TOP_RANK_COUNT) Object.assign(this, new TopRecord().readFrom(bytes))
      return this
    }

    override writeTo(bytes: ByteArray) {
      super.writeTo(bytes)
      if (this.rank > TOP_RANK_COUNT) return
      const topRecord = Object.assign(new TopRecord(), this)
      topRecord.writeTo(bytes)
    }
  }
}

/** Adds `playerInfo` to a record, with which views can draw the player. */
export function withPlayerInfo<T extends WireRecord & RankedPlayer>(
  base: RecordClass<T>,
): RecordClass<T & HasPlayerInfo>
export function withPlayerInfo(base: RecordClass<WireRecord & RankedPlayer>) {
  return class extends base {
    private madePlayerInfo: FigurePlayerInfo | null = null

    get playerInfo() {
      this.madePlayerInfo ??= makePlayerInfo(this)
      return this.madePlayerInfo
    }
  }
}

/** Creates the data for drawing a ranked player. What the ranking does not contain stays empty. */
function makePlayerInfo(ranked: RankedPlayer) {
  const player = new FigurePlayerInfo()
  player.userId = ranked.userId ?? 0
  player.serverId = ranked.serverId ?? 0
  player.nick = ranked.nick ?? ''
  player.level = ranked.level ?? 0
  player.career = ranked.career ?? 0
  player.combat = ranked.combat ?? 0
  facade.playerDataReader.fillStyle(player, ranked.styles)
  return player
}
