import { gameData } from '../../core/roots'
import { addClaimedAwards, type CopyAwardState, CopyRunInfo } from './CopyRunInfo'

/** The cultivation copy (修仙之路): missions for one player, each rated with up to three stars. */
export class XiuxianCopyInfo extends CopyRunInfo {
  /** The stars of all missions together. */
  starCount = 0
  /** Stars by mission id, 0 to 3. */
  readonly missionStarList = new Map<number, number>()
  /** Ids of the claimed star awards. */
  readonly awardStarList = new Set<number>()
  /** Stars of the current run. */
  currentStar = 0

  override setAwardInfo({ missions, awardIds }: CopyAwardState) {
    this.starCount = 0
    for (const { missionId, stars } of missions) {
      this.missionStarList.set(missionId, stars)
      this.starCount += stars
    }
    addClaimedAwards(this.awardStarList, awardIds)
  }

  override reset() {
    super.reset()
    this.currentStar = 0
  }
}

/** The player's stars in the cultivation copy, and his current run there. */
export function getCultivationCopyInfo() {
  const { allTemplates, copyInfo } = gameData
  // `createCopyInfo` makes a `XiuxianCopyInfo` for the cultivation copy.
  return copyInfo.getCopyInfo(allTemplates.copyTemplateList.XIUXIAN_COPYID) as XiuxianCopyInfo
}
