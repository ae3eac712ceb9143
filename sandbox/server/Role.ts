import type { Point } from '../../src/engine/geometry'
import { SelfPlayerRecord } from '../../src/features/player/PlayerRecords'
import { filled } from '../../src/net/wire'
import { maps } from '../content/ids'
import { DAY } from './Clock'
import { Inventory } from './Inventory'
import { equipNewcomer } from './newcomer'
import { experienceOf } from './rows'
import { unlockCompanions, updateStrength } from './strength'
import type { World } from './World'
import { Cooldowns } from './world/Cooldowns'

const BAG_SIZE = 120

/** A character of a player or bot, online or offline. Features keep their own data about it with `perOwner`. */
export class Role {
  /** Sent to the player at each login. */
  readonly self: SelfPlayerRecord
  mapId: number = maps.city.id
  /** The last position on the map `mapId`. Null before the first visit. */
  pos: Readonly<Point> | null = null
  /** In seconds. */
  createTime: number
  /** When the role reached its level, in seconds. */
  levelUpTime: number
  /** The end of the last session, in seconds. */
  leftAt = 0
  readonly inventory = new Inventory(BAG_SIZE)
  /** When each skill was last used, in milliseconds. Sent to the client. */
  readonly skillTimes = new Map<number, number>()
  /** Stored with the role and not with the `Hero`, so that a new login does not reset them. */
  readonly cooldowns = new Cooldowns()
  /** When each title expires, in seconds, by title id. 0 means never. */
  readonly titles = new Map<number, number>()
  /** The title that is shown. */
  titleId = 0

  constructor(
    readonly world: World,
    readonly id: number,
    readonly account: string,
    serverId: number,
    nick: string,
    career: number,
    level: number,
  ) {
    this.self = filled(SelfPlayerRecord, {
      nick,
      career,
      serverId,
      account,
      level,
      exp: experienceOf(level),
      baggageMaxCount: BAG_SIZE,
    })
    this.createTime = world.areNewRolesBackdated ? world.openTime : world.clock.seconds
    this.levelUpTime = world.clock.seconds
    equipNewcomer(this)
    unlockCompanions(this)
    updateStrength(this)
  }

  /** Whether the role was online on the day before. Called right after midnight. */
  wasOnlineYesterday() {
    const { calendar } = this.world
    return this.leftAt >= calendar.midnight() - DAY || this.world.findPlayer(this.id) !== undefined
  }
}
