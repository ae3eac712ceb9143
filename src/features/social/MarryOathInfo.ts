import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { brothersReply, marryInfoReply, oathInfoReply } from './bondMessages'

/** Titles of sworn brothers and sisters, by career and position. */
const TITLES: Readonly<Record<number, readonly string[]>> = {
  1: ['大哥', '二哥', '三弟'],
  2: ['大姐', '二姐', '三妹'],
}

/** One of the three members of an oath, including the player himself. */
export interface OathBrotherInfo {
  readonly userId: number
  /** 1 to 3. */
  readonly pos: number
  readonly career: number
  readonly online: number
  readonly nick: string
  readonly brotherTitle: string
}

/** The player's marriage and sworn brotherhood. He keeps ring and token when the bond is broken. */
export class MarryOathInfo extends EventDispatcher {
  /** The spouse's user id, 0 without one. */
  marryId = 0
  marryName = ''
  /** The ring's grade, 0 if the player has never had one. */
  marryType = 0
  marryLevel = 0

  /** The player's own position in the oath, 0 without one. */
  oathPos = 0
  /** The token's grade, 0 if the player has never had one. */
  oathType = 0
  oathLevel = 0
  /** By position. */
  readonly oathBrotherList = new Map<number, OathBrotherInfo>()

  marryInfoUpate(input: ByteArray) {
    Object.assign(this, marryInfoReply.read(input))
    this.tell(EventNames.marry_infoUpdate)
  }

  oathInfoUpdate(input: ByteArray) {
    const answer = oathInfoReply.read(input)
    if (answer.oathPos !== this.oathPos) facade.marryOathMessageSender.sendGetBrotherInfo()
    Object.assign(this, answer)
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
