import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ClubBossCopyInfo } from './ClubBossCopyInfo'
import { type CopyAwardState, CopyRunInfo } from './CopyRunInfo'
import type { CopySweepInfo } from './CopySweepInfo'
import { TeamCopyInfo } from './TeamCopyInfo'
import { WorldBossCopyInfo } from './WorldBossCopyInfo'
import { XiuxianCopyInfo } from './XiuxianCopyInfo'

/** Which copy the player is in, and how he stands in each. */
export class CopyInfo extends EventDispatcher {
  /** 0 or less outside of copies. */
  currentId = 0
  /** The one that was left last, until the map behind it is there. */
  lastId = 0
  /** The one behind which a task led on at once: nothing leads back to where it was entered. */
  leadingOnId = 0
  currentCopyInfo: CopyRunInfo | null = null
  /** Counts the entries, so that what was begun in one copy does not end in the next. */
  visit = 0
  readonly copyInfoList = new Map<number, CopyRunInfo>()
  readonly worldBossInfo = new WorldBossCopyInfo()

  getCopyInfo(copyId: number) {
    let info = this.copyInfoList.get(copyId)
    if (!info) {
      info = this.createCopyInfo(copyId)
      this.copyInfoList.set(copyId, info)
    }
    return info
  }

  createCopyInfo(copyId: number) {
    const { XIUXIAN_COPYID, CLUBBOSS_COPYID, SHOUHU_COPYID } = gameData.allTemplates.copyTemplateList
    switch (copyId) {
      case XIUXIAN_COPYID:
        return new XiuxianCopyInfo(copyId)
      case CLUBBOSS_COPYID:
        return new ClubBossCopyInfo(copyId)
      case SHOUHU_COPYID:
        return new TeamCopyInfo(copyId)
      default:
        return new CopyRunInfo(copyId)
    }
  }

  /** The player enters. */
  setCopyId(copyId: number, missionId: number) {
    const info = this.getCopyInfo(copyId)
    info.reset()
    info.missionId = missionId
    this.currentId = copyId
    this.currentCopyInfo = info
    this.visit++
  }

  /** The player has left. */
  clearCopyId() {
    this.currentCopyInfo?.clear()
    this.currentId = -1
    this.currentCopyInfo = null
  }

  setCopyAwardState(state: CopyAwardState) {
    this.getCopyInfo(state.copyId).setAwardInfo(state)
    this.tell(EventNames.copy_awardStateUpdate, state.copyId)
  }

  sweepComplate(sweepInfo: CopySweepInfo) {
    this.tell(EventNames.copy_sweepComplate, sweepInfo)
  }

  clearData() {
    this.currentId = 0
    this.lastId = 0
    this.leadingOnId = 0
    this.currentCopyInfo = null
    for (const info of this.copyInfoList.values()) info.dispose()
    this.copyInfoList.clear()
    this.worldBossInfo.clearData()
  }
}
