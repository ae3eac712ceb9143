import type { Point } from '../../src/engine/geometry'
import { SelfPlayerRecord } from '../../src/features/player/PlayerRecords'
import { filled } from '../../src/net/wire'
import { maps } from '../content/ids'
import { Inventory } from './Inventory'
import { equipNewcomer } from './newcomer'
import { experienceOf } from './rows'
import { openCompanions, updateStrength } from './strength'
import type { World } from './World'
import { Pauses } from './world/Pauses'

const BAG_SIZE = 120
const DAY = 86400

/** What the world knows of one character, whether it is being played or not. What features keep of it is theirs. */
export class Role {
  /** As its player reads it at every login. */
  readonly self: SelfPlayerRecord
  mapId: number = maps.city.id
  /** Where on that map; nowhere yet before the first visit. */
  place: Readonly<Point> | null = null
  createTime: number
  levelUpTime: number
  /** When he was in the game for the last time, in seconds, if he is not there now. */
  leftAt = 0
  readonly inventory = new Inventory(BAG_SIZE)
  /** When each skill was last used, in milliseconds, as his client is told. */
  readonly skillTimes = new Map<number, number>()
  /** A new login does not end them. */
  readonly pauses = new Pauses()
  /** When each title ends, in seconds; 0 is never. */
  readonly titles = new Map<number, number>()
  /** The title that is worn. */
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
    this.createTime = world.areRolesOld ? world.openTime : world.clock.seconds
    this.levelUpTime = world.clock.seconds
    equipNewcomer(this)
    openCompanions(this)
    updateStrength(this)
  }

  /** For the first moment of a day. */
  wasHereYesterday() {
    const { calendar } = this.world
    return this.leftAt >= calendar.midnight() - DAY || this.world.findPlayer(this.id) !== undefined
  }
}
