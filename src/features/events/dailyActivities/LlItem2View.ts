import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { AwardBoxes } from '../../../ui/common/AwardBoxes'
import { QVNode } from '../../../ui/widgets/QVNode'
import { getOwnRank } from '../../player/getOwnRank'
import { listOwnAwards } from '../listOwnAwards'

const POINT_AWARD_TYPE = 20
const BOXES = 4
/** The points of a full bar. */
const FULL_BAR_POINTS = 120

/** The bar with today's points, and the boxes that they open. */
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
    this.follow(this.model, EventNames.activity_awardUpdate, this.update)
    this.update()
  }

  private update() {
    const { activity, awardList } = this.model
    const boxes = listOwnAwards(POINT_AWARD_TYPE)
      .slice(0, BOXES)
      .map(row => ({
        id: row.id,
        need: row.minLevel,
        awards: row.awardList as [number, number][],
        isClaimed: awardList.has(row.minLevel),
      }))
    this.boxes.show(boxes, activity, Math.min(100, (activity / FULL_BAR_POINTS) * 100))
  }
}
