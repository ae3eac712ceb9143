import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { CopyTemplateInfo } from '../../data/templates/CopyTemplateList'
import { i8, i16, i32, list, struct, wireRecord } from '../../net/wire'

/** The stars of a copy's missions, and the ids of its claimed awards. Most copies have no stars. */
export class CopyAwardState extends wireRecord({
  copyId: i32,
  missions: list(i8, struct({ missionId: i32, stars: i8 })),
  awardIds: list(i8, i16),
}) {}

/** A run through a copy: the time, the monsters, the waves, the gains and the claimed boxes. */
export class CopyRunInfo extends EventDispatcher {
  missionId = 0
  readonly copyTemplateInfo?: CopyTemplateInfo
  /** Seconds left for the copy; in the guard copy and the towers, for the current wave or level. */
  leftTime = 0
  /** The time limit of the copy, in seconds. */
  totalTime = 0
  leftMonster = 0
  totalMonster = 0
  currentWave = 0
  totalWave = 0
  // What the player has gained during this run
  exp = 0
  copper = 0
  /** The ids of the awards that the player has claimed. */
  readonly boxAcceptState = new Set<number>()

  constructor(readonly copyId = 0) {
    super()
    this.copyTemplateInfo = gameData.allTemplates.copyTemplateList.getCopy(copyId)
  }

  // ---- updates; a value that is null or missing stays as it is

  updateMonster(leftMonster?: number | null, totalMonster?: number | null) {
    this.leftMonster = leftMonster ?? this.leftMonster
    this.totalMonster = totalMonster ?? this.totalMonster
    this.tell(EventNames.copy_monsterUpdate)
  }

  updateWave(currentWave?: number | null, totalWave?: number | null) {
    this.currentWave = currentWave ?? this.currentWave
    this.totalWave = totalWave ?? this.totalWave
    this.tell(EventNames.copy_waveUpdate)
  }

  updateTime(leftTime?: number | null, totalTime?: number | null) {
    this.leftTime = leftTime ?? this.leftTime
    this.totalTime = totalTime ?? this.totalTime
    this.tell(EventNames.copy_timeUpdate)
  }

  // ---- awards, beginning and end

  setAwardInfo({ awardIds }: CopyAwardState) {
    addClaimedAwards(this.boxAcceptState, awardIds)
  }

  /** Called when the player enters the copy. */
  reset() {
    this.clearCounters()
  }

  /** Called when the player has left the copy. */
  clear() {
    this.clearCounters()
  }

  private clearCounters() {
    this.leftTime = this.totalTime = 0
    this.leftMonster = this.totalMonster = 0
    this.currentWave = this.totalWave = 0
    this.boxAcceptState.clear()
  }
}

/** Adds awards that were claimed. An empty list means that all can be claimed again. */
export function addClaimedAwards(claimedIds: Set<number>, awardIds: readonly number[]) {
  if (awardIds.length === 0) claimedIds.clear()
  for (const id of awardIds) claimedIds.add(id)
}
