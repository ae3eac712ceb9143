import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { Point } from '../engine/geometry'

/** What an attack does to one of its victims. */
export class BehitRoleInfo {
  behitId = 0
  /** One of `CommonStaticType.soType_…`. */
  behitType = 0
  behitName = ''
  /** The HP change of each hit; damage is negative. */
  dHps: number[] = []
  /** The result of each hit, one of `CommonStaticType.attackResult_…`: 1 normal, 2 missed, 3 blocked, 4 critical. */
  behitResult: number[] = []
  /** Where the victim is knocked back to. */
  hitBackPos: Point | null = null
  /** HP after the last hit. */
  currentHp = 0
  /** The victim's state word; see `StateInfo`. */
  serverState = 0

  get behitIsSelf() {
    return (
      this.behitType === CommonStaticType.soType_player && this.behitId === gameData.selfPlayerInfo?.userId
    )
  }
}
