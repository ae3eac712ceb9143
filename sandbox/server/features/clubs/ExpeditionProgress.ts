import { expeditionReply } from '../../../../src/features/club/clubMessages'
import { ClubExpeditionRecord } from '../../../../src/features/club/clubRecords'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import type { Club } from '../../clubs'
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { findCopy, missionIdAt } from '../copies/CopyBook'

export const STAGE_COUNT = 9
const EXPEDITION_RESETS_A_DAY = 2

/** How far a club has come on its expedition. */
export class ExpeditionProgress {
  /** The copy in which the club fights. Each difficulty has its own. */
  copyId = copies.clubExpeditionCopyList[0]
  /** The number of bosses that the club has beaten, up to `STAGE_COUNT`. */
  stage = 0
  /** The damage that the club has done to all bosses of this expedition, including the beaten ones. */
  damage = 0
  resetsLeft = EXPEDITION_RESETS_A_DAY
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

  /** The hit points of the first `stage` bosses, summed up. The table has these sums in `recommendCombat`. */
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
    this.resetsLeft = EXPEDITION_RESETS_A_DAY
  }

  send(player: ActivePlayer) {
    const { copyId, stage, damage, resetsLeft } = this
    const missionId = missionIdAt(copyId, stage)
    player.post(expeditionReply, filled(ClubExpeditionRecord, { copyId, missionId, damage, resetsLeft }))
  }
}

export const expeditionProgressOf = perOwner((_club: Club) => new ExpeditionProgress())
