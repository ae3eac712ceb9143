import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'

/** Who a player is. */
export class BasePlayerInfo extends EventDispatcher {
  serverId = 0
  userId = 0
  nick = ''
  /** 0 until it is known. */
  level = 0
  career = 0
  vipLevel = 0
  /** 1 an instructor, 2 a game master. */
  gm = 0

  /** The first level is news to nobody. */
  setLevel(level: number) {
    if (this.level === level) return
    const isFirst = this.level === 0
    this.level = level
    if (!isFirst) this.tell(EventNames.playerInfo_levelUpdate)
  }

  setVipLevel(value: number) {
    if (this.vipLevel === value) return
    this.vipLevel = value
    this.tell(EventNames.playerInfo_vipUpdate)
  }

  setNick(value: string) {
    this.nick = value
    this.tell(EventNames.playerInfo_nick)
  }

  setCareer(value: number) {
    this.career = value
  }

  /** The first career is the one of all men. */
  getSex() {
    return this.career === 1
  }

  clearData() {
    this.level = 0
    this.vipLevel = 0
  }
}
