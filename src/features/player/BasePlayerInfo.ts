import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'

/** A player's identity and level. */
export class BasePlayerInfo extends EventDispatcher {
  serverId = 0
  userId = 0
  nick = ''
  /** 0 until the server has sent it. */
  level = 0
  career = 0
  vipLevel = 0
  /** 1 for an instructor, 2 for a game master, 0 for all others. */
  gm = 0

  /** The first level comes with the login and is no level-up: only later ones dispatch the event. */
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

  /** True for a man: career 1 is male, career 2 female. */
  getSex() {
    return this.career === 1
  }

  clearData() {
    this.level = 0
    this.vipLevel = 0
  }
}
