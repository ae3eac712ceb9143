import { addTakenAwards, type CopyAwardState, CopyRunInfo } from './CopyRunInfo'

/** The road of cultivation, where missions are rated with stars. */
export class XiuxianCopyInfo extends CopyRunInfo {
  /** Over all missions. */
  starCount = 0
  /** By mission, 0 to 3. */
  readonly missionStarList = new Map<number, number>()
  /** The awards for stars that were accepted. */
  readonly awardStarList = new Set<number>()
  /** Of the run under way. */
  currentStar = 0

  override setAwardInfo({ missions, awardIds }: CopyAwardState) {
    this.starCount = 0
    for (const { missionId, stars } of missions) {
      this.missionStarList.set(missionId, stars)
      this.starCount += stars
    }
    addTakenAwards(this.awardStarList, awardIds)
  }

  override reset() {
    super.reset()
    this.currentStar = 0
  }
}
