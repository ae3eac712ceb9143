import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameText } from '../../net/nameText'
import { i8, i16, i32, list, num64, record, wireRecord } from '../../net/wire'

/** The tabs of the treasure window. */
export const TreasureTab = { dig: 1, own: 2, help: 3 } as const

/** Id of the table row with the daily limits. */
const LIMITS = 1

/** A box that the player can dig for. `position` identifies it in the request. */
export class OfferedBox extends wireRecord({ position: i8, templateId: i32 }) {}

/** The player's boxes on offer and his daily counts. Times are in seconds of the server's clock. */
export class TreasureState extends wireRecord({
  /** Digs today. */
  wabaoTimes: i8,
  /** Beginning and end of the wait for the next free dig. */
  wabaoBeginTimes: i32,
  wabaoNextTimes: i32,
  /** How many times the player has replaced the offers today. */
  freshTimes: i32,
  /** When the server replaces the offers next. */
  boxFreshTimes: i32,
  /** How many times the player has helped today. */
  helpTime: i8,
  boxIdList: list(i8, record(OfferedBox)),
}) {}

export class OwnBox extends wireRecord({
  id: i16,
  templateId: i32,
  endTime: i32,
  /** From this time on the player may ask for help again. */
  helpTime: i32,
  /** Empty without a helper. */
  helperName: nameText,
}) {}

export class OwnBoxes extends wireRecord({ boxes: list(i8, record(OwnBox)) }) {}

export class MemberBox extends wireRecord({
  ownerId: num64,
  id: i16,
  templateId: i32,
  /** 0 without a helper. */
  helperId: num64,
  endTime: i32,
  ownerCareer: i8,
  ownerName: nameText,
}) {}

export class MemberBoxes extends wireRecord({ boxes: list(i8, record(MemberBox)) }) {}

/** The club treasures: members dig for boxes, and help each other with them. */
export class FamilyTreasuresInfo extends EventDispatcher {
  wabaoTimes = 0
  wabaoBeginTimes = 0
  wabaoNextTimes = 0
  freshTimes = 0
  boxFreshTimes = 0
  helpTime = 0
  /** Sorted like `myBoxList`, the best boxes first. */
  boxIdList: readonly OfferedBox[] = []
  myBoxList: readonly OwnBox[] = []
  helpBoxList: readonly MemberBox[] = []
  /** False while the player helps with a box: he can only help with one at a time. */
  isCanHelpOthers = true

  updateBaseInfo(bytes: ByteArray) {
    Object.assign(this, new TreasureState().readFrom(bytes))
    this.boxIdList = this.boxIdList.toSorted(byStage)
    this.updatePopState(TreasureTab.dig)
    this.tell(EventNames.familyTreasuresListUpdate)
  }

  updateMyTreasures(bytes: ByteArray) {
    this.myBoxList = new OwnBoxes().readFrom(bytes).boxes.sort(byStage)
    this.updatePopState(TreasureTab.own)
    this.tell(EventNames.myFamilyTreasuresListUpdate)
  }

  /** The box with which the player helps comes first. */
  updateHelpList(bytes: ByteArray) {
    const { boxes } = new MemberBoxes().readFrom(bytes)
    this.helpBoxList = boxes.sort((one, other) => other.helperId - one.helperId || byStage(one, other))
    this.isCanHelpOthers = boxes.every(({ helperId }) => helperId === 0)
    this.updatePopState(TreasureTab.help)
    this.tell(EventNames.familyTreasuresHelpListUpdate)
  }

  /** Updates the red dot on a tab of the treasure window. */
  updatePopState(tab: number) {
    this.tell(EventNames.familyTreasuresPopUpdate, [tab, this.isWaiting(tab)])
  }

  /** Whether the player has left his club, but can still claim boxes from it. */
  isNoClubButHasTask() {
    if (gameData.selfPlayerInfo?.clubId !== 0) return false
    return this.myBoxList.length > 0 || !this.isCanHelpOthers
  }

  clearData() {
    Object.assign(this, new TreasureState())
    this.myBoxList = []
    this.helpBoxList = []
    this.isCanHelpOthers = true
  }

  private isWaiting(tab: number) {
    const now = gameData.serverTime.getSystemTimeSec()
    const isDone = ({ endTime }: { endTime: number }) => endTime <= now
    switch (tab) {
      case TreasureTab.dig: {
        const limits = gameData.allTemplates.familyTreasuresBaseTemplateList.list.get(LIMITS)
        return now >= this.wabaoNextTimes && this.wabaoTimes < (limits?.wabao_times ?? 0)
      }
      case TreasureTab.own:
        return this.myBoxList.some(isDone)
      case TreasureTab.help:
        return this.helpBoxList.length > 0 && (this.isCanHelpOthers || this.helpBoxList.some(isDone))
      default:
        return false
    }
  }
}

function byStage(one: { templateId: number }, other: { templateId: number }) {
  return stageOf(other) - stageOf(one)
}

function stageOf({ templateId }: { templateId: number }) {
  return gameData.allTemplates.familyTreasuresBoxTemplateList.getBoxInfoById(templateId)?.stage ?? 0
}
