import { expeditionReply } from '../../../../src/features/club/clubMessages'
import { ClubExpeditionRecord } from '../../../../src/features/club/clubRecords'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import type { Club } from '../../clubs'
import { keep } from '../../keep'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import { findCopy, idAfter } from '../copies/CopyBook'

export const STAGES = 9
const RESETS_A_DAY = 2

/** How far a club has come on its expedition. */
export class March {
  copyId = copies.clubExpeditionCopyList[0]!
  /** From 0; behind the last one all are cleared. */
  stage = 0
  /** What its bosses have suffered, all together. */
  damage = 0
  resetsLeft = RESETS_A_DAY
  /** Who struck the present boss, and who any of them. */
  readonly strikers = new Set<Role>()
  readonly fighters = new Set<Role>()

  get difficulty() {
    return copies.clubExpeditionCopyList.indexOf(this.copyId)
  }

  get missions() {
    return findCopy(this.copyId).missions
  }

  /** The life of all bosses before a stage. */
  lifeBefore(stage: number) {
    return this.missions[stage - 1]?.recommendCombat ?? 0
  }

  begin(copyId: number) {
    this.copyId = copyId
    this.stage = this.damage = 0
    this.strikers.clear()
    this.fighters.clear()
  }

  /** The next one waits. */
  win() {
    this.stage++
    this.damage = this.lifeBefore(this.stage)
    this.strikers.clear()
  }

  beginDay() {
    this.resetsLeft = RESETS_A_DAY
  }

  tell(player: Playing) {
    const { copyId, stage, damage, resetsLeft } = this
    const missionId = idAfter(copyId, stage)
    player.post(expeditionReply, filled(ClubExpeditionRecord, { copyId, missionId, damage, resetsLeft }))
  }
}

export const marchOf = keep((_club: Club) => new March())
