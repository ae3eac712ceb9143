import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameText } from '../../net/nameText'
import { i8, i16, i32, list, num64, record, wireRecord } from '../../net/wire'

/** The tabs of the window. */
export const TreasureTab = { dig: 1, own: 2, help: 3 } as const

/** The row of the day's limits. */
const LIMITS = 1

/** A box that the player may dig for, by its place among the offers. */
export class OfferedBox extends wireRecord({ position: i8, templateId: i32 }) {}

/** Times are in seconds of the server's clock. */
export class TreasureState extends wireRecord({
  /** Digs of today. */
  wabaoTimes: i8,
  /** The wait for the next free dig. */
  wabaoBeginTimes: i32,
  wabaoNextTimes: i32,
  freshTimes: i32,
  boxFreshTimes: i32,
  /** Helps of today. */
  helpTime: i8,
  boxIdList: list(i8, record(OfferedBox)),
}) {}

export class OwnBox extends wireRecord({
  id: i16,
  templateId: i32,
  endTime: i32,
  /** From when help may be asked for again. */
  helpTime: i32,
  /** Empty without one. */
  helperName: nameText,
}) {}

export class OwnBoxes extends wireRecord({ boxes: list(i8, record(OwnBox)) }) {}

export class MemberBox extends wireRecord({
  ownerId: num64,
  id: i16,
  templateId: i32,
  /** 0 without one. */
  helperId: num64,
  endTime: i32,
  ownerCareer: i8,
  ownerName: nameText,
}) {}

export class MemberBoxes extends wireRecord({ boxes: list(i8, record(MemberBox)) }) {}

/** The treasures for which the members of a club dig, and help each other. */
export class FamilyTreasuresInfo extends EventDispatcher {
  wabaoTimes = 0
  wabaoBeginTimes = 0
  wabaoNextTimes = 0
  freshTimes = 0
  boxFreshTimes = 0
  helpTime = 0
  /** The best boxes come first, here and among the own ones. */
  boxIdList: readonly OfferedBox[] = []
  myBoxList: readonly OwnBox[] = []
  helpBoxList: readonly MemberBox[] = []
  /** One helps with one box at a time. */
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

  /** Those with a helper come first. */
  updateHelpList(bytes: ByteArray) {
    const { boxes } = new MemberBoxes().readFrom(bytes)
    this.helpBoxList = boxes.sort((one, other) => other.helperId - one.helperId || byStage(one, other))
    this.isCanHelpOthers = boxes.every(({ helperId }) => helperId === 0)
    this.updatePopState(TreasureTab.help)
    this.tell(EventNames.familyTreasuresHelpListUpdate)
  }

  /** Tells whether something waits on one of the window's tabs. */
  updatePopState(tab: number) {
    this.tell(EventNames.familyTreasuresPopUpdate, [tab, this.isWaiting(tab)])
  }

  /** Who has left his club may still claim what he has dug for. */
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
