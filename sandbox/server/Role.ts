import { SelfPlayerRecord } from '../../src/net/PlayerRecords'
import { filled } from '../../src/net/wire'
import { maps } from '../content/ids'

const BAG_SIZE = 120

/** What the world knows of one character, whether it is being played or not. */
export class Role {
  /** As its player reads it at every login. */
  readonly self: SelfPlayerRecord
  mapId: number = maps.city.id
  createTime: number
  levelUpTime: number

  constructor(
    readonly id: number,
    readonly account: string,
    serverId: number,
    nick: string,
    career: number,
    now: number,
  ) {
    this.self = filled(SelfPlayerRecord, {
      nick,
      career,
      serverId,
      account,
      level: 1,
      baggageMaxCount: BAG_SIZE,
    })
    this.createTime = now
    this.levelUpTime = now
  }
}
