import { expeditionReply } from '../../../../src/features/club/clubMessages'
import { ClubExpeditionRecord } from '../../../../src/features/club/clubRecords'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import type { Club } from '../../clubs'
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { findCopy, idAfter } from '../copies/CopyBook'

export const STAGE_COUNT = 9
const RESETS_A_DAY = 2

/** How far a club has come on its expedition. */
export class ExpeditionProgress {
  /** The copy of the present difficulty. */
  copyId = copies.clubExpeditionCopyList[0]
  /** Counts from 0. It equals `STAGE_COUNT` when all bosses are beaten. */
  stage = 0
  /** The damage to all bosses of this expedition, the beaten ones included. */
  damage = 0
  resetsLeft = RESETS_A_DAY
  /** Roles that have hit the present boss. */
  readonly currentBossFighters = new Set<Role>()
  /** Roles that have hit any boss of this expedition. */
  readonly allFighters = new Set<Role>()

  /** The index in `difficulties`. */
  get difficulty() {
    return copies.clubExpeditionCopyList.indexOf(this.copyId)
  }

  get missions() {
    return findCopy(this.copyId).missions
  }

  /** The hit points of all bosses before a stage, summed up. The table has these sums in `recommendCombat`. */
  hitPointsBefore(stage: number) {
    return this.missions[stage - 1]?.recommendCombat ?? 0
  }

  start(copyId: number) {
    this.copyId = copyId
    this.stage = this.damage = 0
    this.currentBossFighters.clear()
    this.allFighters.clear()
  }

  finishStage() {
    this.stage++
    this.damage = this.hitPointsBefore(this.stage)
    this.currentBossFighters.clear()
  }

  beginDay() {
    this.resetsLeft = RESETS_A_DAY
  }

  send(player: ActivePlayer) {
    const { copyId, stage, damage, resetsLeft } = this
    const missionId = idAfter(copyId, stage)
    player.post(expeditionReply, filled(ClubExpeditionRecord, { copyId, missionId, damage, resetsLeft }))
  }
}

export const expeditionProgressOf = perOwner((_club: Club) => new ExpeditionProgress())
