import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { Point } from '../engine/geometry'

/** What one attack does to one of those it hits. */
export class BehitRoleInfo {
  behitId = 0
  /** The kind of scene object. */
  behitType = 0
  behitName = ''
  /** A change of life for each hit: below 0 for damage. */
  dHps: number[] = []
  /** How each hit went: 1 as usual, 2 missed, 3 blocked, 4 with full force. */
  behitResult: number[] = []
  /** Where the attack throws the object to. */
  hitBackPos: Point | null = null
  /** After the last hit. */
  currentHp = 0
  /** The object's state as the server has it, bit by bit. */
  serverState = 0

  get behitIsSelf() {
    return (
      this.behitType === CommonStaticType.soType_player && this.behitId === gameData.selfPlayerInfo?.userId
    )
  }
}
