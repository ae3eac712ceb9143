import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { message } from '../../net/message'
import { i8, i16, i32, list, record, u8, wireRecord } from '../../net/wire'

/** How often each daily activity can still be done today. */
export class ActivityCounts extends wireRecord({
  counts: list(u8, record(wireRecord({ id: i32, count: i32 }))),
}) {}

/** Today's activity points. `claimedThresholds` has an entry for each claimed box: the points that open it. */
export class ActivityAwards extends wireRecord({
  claimedThresholds: list(u8, i16),
  activity: i16,
}) {}

/** The player's activity level (历练), and the points that he can spend on the next ones. */
export class LilianState extends wireRecord({
  points: i32,
  level: i32,
}) {}

/** Claims the box that opens at this number of points. */
export const activityBoxRequest = message(ProtocolCodes.ACTIVITY_BOX, { threshold: i16 })
/** Buys activity levels. */
export const buyActivityLevelsRequest = message(ProtocolCodes.ACTIVITY_UPGRADE, { levels: i8 })

/** Activity level 0 adds nothing to the six properties. */
const BONUSES_AT_LEVEL_0 = [0, 0, 0, 0, 0, 0]

/** The daily activities: they earn points, which open boxes and buy activity levels (历练). */
export class ActivityInfo extends EventDispatcher {
  /** Today's points. */
  activity = 0
  /** The points that can still be spent on activity levels. */
  totalActivity = 0
  lilianLevel = 0
  /** What the activity level adds to the player's properties, in the order of the table of levels. */
  currentAtts = BONUSES_AT_LEVEL_0
  /** How often each activity can still be done today, by its id. */
  readonly infoList = new Map<number, number>()
  /** For each box that the player has claimed today, the number of points that opens it. */
  readonly awardList = new Set<number>()

  initInfo(data: ByteArray) {
    for (const { id, count } of new ActivityCounts().readFrom(data).counts) this.infoList.set(id, count)
    this.tell(EventNames.activity_infoUpdate)
  }

  initAward(data: ByteArray) {
    const { claimedThresholds, activity } = new ActivityAwards().readFrom(data)
    this.awardList.clear()
    for (const threshold of claimedThresholds) this.awardList.add(threshold)
    this.activity = activity
    this.tell(EventNames.activity_awardUpdate)
  }

  initTotalActivity(data: ByteArray) {
    const { points, level } = new LilianState().readFrom(data)
    this.totalActivity = points
    this.lilianLevel = level
    if (level > 0) {
      this.currentAtts = gameData.allTemplates.lilianTemplateList.getTotalPropertyByLevel(level)
    }
    this.tell(EventNames.activity_totalActivityUpdate)
  }

  clearData() {
    this.activity = 0
    this.totalActivity = 0
    this.lilianLevel = 0
    this.currentAtts = BONUSES_AT_LEVEL_0
    this.infoList.clear()
    this.awardList.clear()
  }
}
