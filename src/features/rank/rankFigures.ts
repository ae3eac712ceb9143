import { facade } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { type Fields, type RecordClass, type Values, type WireRecord, wireRecord } from '../../net/wire'
import type { StyleList } from '../../render/CharacterInfo'
import { FigurePlayerInfo } from '../player/FigurePlayerInfo'

/** Most rankings contain more data about the first three places. */
const TOP_PLACES = 3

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

interface Figured {
  /** Created on first use. A view may keep it after the ranking was cleared. */
  readonly playerInfo: FigurePlayerInfo
}

/** Adds fields to a record that are only sent for the first three places. */
export function withTopFields<T extends WireRecord & { rank: number }, F extends Fields>(
  base: RecordClass<T>,
  fields: F,
): RecordClass<T & Values<F>>
export function withTopFields(base: RecordClass<WireRecord & { rank: number }>, fields: Fields) {
  const Tail = wireRecord(fields)
  return class extends base {
    constructor() {
      super()
      Object.assign(this, new Tail())
    }

    override readFrom(bytes: ByteArray) {
      super.readFrom(bytes)
      if (this.rank <= TOP_PLACES) Object.assign(this, new Tail().readFrom(bytes))
      return this
    }

    override writeTo(bytes: ByteArray) {
      super.writeTo(bytes)
      if (this.rank <= TOP_PLACES) Object.assign(new Tail(), this).writeTo(bytes)
    }
  }
}

/** Adds `playerInfo` to a record, with which views can draw the player. */
export function figured<T extends WireRecord & RankedPlayer>(base: RecordClass<T>): RecordClass<T & Figured>
export function figured(base: RecordClass<WireRecord & RankedPlayer>) {
  return class extends base {
    private figure: FigurePlayerInfo | null = null

    get playerInfo() {
      this.figure ??= makeFigure(this)
      return this.figure
    }
  }
}

function makeFigure({
  userId = 0,
  serverId = 0,
  nick = '',
  level = 0,
  career = 0,
  combat = 0,
  styles,
}: RankedPlayer) {
  const player = Object.assign(new FigurePlayerInfo(), { userId, serverId, nick, level, career, combat })
  facade.playerDataReader.fillStyle(player, styles)
  return player
}
