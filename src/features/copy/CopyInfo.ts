import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ClubBossCopyInfo } from './ClubBossCopyInfo'
import { type CopyAwardState, CopyRunInfo } from './CopyRunInfo'
import type { CopySweepInfo } from './CopySweepInfo'
import { TeamCopyInfo } from './TeamCopyInfo'
import { WorldBossCopyInfo } from './WorldBossCopyInfo'
import { XiuxianCopyInfo } from './XiuxianCopyInfo'

/** The copy (private instance of a map) that the player is in, and his state in each copy. */
export class CopyInfo extends EventDispatcher {
  /** The id of the copy that the player is in; 0 or less outside of copies. */
  currentId = 0
  /** The copy that the player has just left; cleared when the next map has loaded. */
  lastId = 0
  /**
   * The id of the last copy if a planned action has followed it, such as a walk to an NPC. The result window of this
   * copy then does not reopen a tab.
   */
  noReturnCopyId = 0
  /** The run through the copy that the player is in. */
  currentCopyInfo: CopyRunInfo | null = null
  /** Counts the entries into copies: a delayed exit must not leave a copy that was entered later. */
  entryCount = 0
  /** The latest run through each copy, by copy id. */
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

  /** Makes the object for the state of a copy. Some copies have more state than others, and so a class of their own. */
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

  /** Called when the player enters a copy. */
  setCopyId(copyId: number, missionId: number) {
    const info = this.getCopyInfo(copyId)
    info.reset()
    info.missionId = missionId
    this.currentId = copyId
    this.currentCopyInfo = info
    this.entryCount++
  }

  /** Called when the player has left the copy. */
  clearCopyId() {
    this.currentCopyInfo?.clear()
    this.currentId = -1
    this.currentCopyInfo = null
  }

  setCopyAwardState(state: CopyAwardState) {
    this.getCopyInfo(state.copyId).setAwardInfo(state)
    this.tell(EventNames.copy_awardStateUpdate, state.copyId)
  }

  /** Called when the player has received the rewards of a sweep (扫荡). */
  sweepComplate(sweepInfo: CopySweepInfo) {
    this.tell(EventNames.copy_sweepComplate, sweepInfo)
  }

  clearData() {
    this.currentId = 0
    this.lastId = 0
    this.noReturnCopyId = 0
    this.currentCopyInfo = null
    for (const info of this.copyInfoList.values()) info.dispose()
    this.copyInfoList.clear()
    this.worldBossInfo.clearData()
  }
}
