import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { AwardBoxes } from '../../../ui/common/AwardBoxes'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { listOwnAwards } from '../listOwnAwards'

const BOX_COUNT = 4
/** The bar is full at this number of activity points. */
const FULL_BAR_POINTS = 120

/** The bar with today's activity points, and the boxes that they open. */
export class LlItem2View extends QVNode {
  private readonly model = gameData.activityInfo
  private readonly boxes: AwardBoxes

  constructor() {
    super('activityPercentItem.ExportJson')
    const rank = getOwnRank()
    const rankName = rank === 1 ? '' : `(${NameType.getXianweiName(rank)})`
    this.boxes = new AwardBoxes(this, {
      requestId: 'box of the day',
      caption: 'progressLabel#',
      bar: 'progressBg/loadingBar',
      title: ({ need }) => getText('LlItem2View.text1', need, rankName),
      claim: ({ need }) => facade.accountMessageSender.getActivityBox(need),
    })
    this.follow(this.model, EventNames.activity_awardUpdate, this.showBoxes)
    this.showBoxes()
  }

  private showBoxes() {
    const { activity: points, awardList: claimedThresholds } = this.model
    const awards = listOwnAwards(RankAwardType.dailyActivities).slice(0, BOX_COUNT)
    // `minLevel` is the number of points that opens the box.
    const boxes = awards.map(({ id, minLevel: threshold, awardList }) => ({
      id,
      need: threshold,
      awards: awardList as [number, number][],
      isClaimed: claimedThresholds.has(threshold),
    }))
    const percent = Math.min(100, (points / FULL_BAR_POINTS) * 100)
    this.boxes.show(boxes, points, percent)
  }
}
