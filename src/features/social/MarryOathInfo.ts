import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { brothersReply, marryInfoReply, oathInfoReply } from './bondMessages'
import { Career } from './Career'

/** How sworn brothers and sisters are called, by career and by position in the oath. */
const TITLES: Readonly<Record<number, readonly string[]>> = {
  [Career.male]: ['大哥', '二哥', '三弟'],
  [Career.female]: ['大姐', '二姐', '三妹'],
}

/** One of the three members of an oath. The player himself is one of them. */
export interface OathBrotherInfo {
  readonly userId: number
  /** The position in the oath, 1 to 3. */
  readonly pos: number
  readonly career: number
  readonly online: number
  readonly nick: string
  readonly brotherTitle: string
}

/**
 * The player's marriage with its ring, and his oath (sworn brotherhood) with its token. He keeps the ring and the token
 * when the marriage or the oath is broken.
 */
export class MarryOathInfo extends EventDispatcher {
  /** The spouse's user id, 0 without one. */
  marryId = 0
  marryName = ''
  /** Grade of the ring, 0 if the player has never had one. */
  marryType = 0
  /** Level of the ring. */
  marryLevel = 0

  /** The player's own position in the oath, 0 without one. */
  oathPos = 0
  /** Grade of the token, 0 if the player has never had one. */
  oathType = 0
  /** Level of the token. */
  oathLevel = 0
  /** The members of the player's oath, by their position from 1 to 3. */
  readonly oathBrotherList = new Map<number, OathBrotherInfo>()

  marryInfoUpate(input: ByteArray) {
    Object.assign(this, marryInfoReply.read(input))
    this.tell(EventNames.marry_infoUpdate)
  }

  oathInfoUpdate(input: ByteArray) {
    const reply = oathInfoReply.read(input)
    const hasJoinedOrLeft = reply.oathPos !== this.oathPos
    if (hasJoinedOrLeft) facade.marryOathMessageSender.sendGetBrotherInfo()
    Object.assign(this, reply)
    this.tell(EventNames.oath_infoUpdate)
  }

  brotherInfoUpdate(input: ByteArray) {
    this.clearBrothersInfo()
    for (const { userId, pos, career, online, nick } of brothersReply.read(input).brothers) {
      const brotherTitle = this.getBrotherTitle(career, pos)
      this.oathBrotherList.set(pos, { userId, pos, career, online, nick, brotherTitle })
    }
    this.tell(EventNames.oath_brotherInfoUpdate)
  }

  clearBrothersInfo() {
    this.oathBrotherList.clear()
  }

  getBrotherTitle(career: number, pos: number) {
    return TITLES[career]?.[pos - 1] ?? ''
  }

  clearData() {
    this.marryId = this.marryType = this.marryLevel = 0
    this.oathPos = this.oathType = this.oathLevel = 0
    this.marryName = ''
    this.clearBrothersInfo()
  }
}
