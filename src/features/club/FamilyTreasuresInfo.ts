import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { nameStr } from '../../net/nameStr'
import { i8, i16, i32, list, num64, record, wireRecord } from '../../net/wire'

/** The tabs of the treasure window: boxes on offer, the player's own boxes, and those of members who want help. */
export const TreasureTab = { dig: 1, own: 2, help: 3 } as const

/** Id of the table row with the daily limits. */
const DAILY_LIMITS_ID = 1

/** A box that the player can dig for. Requests identify it by its `position`. */
export class OfferedBox extends wireRecord({ position: i8, templateId: i32 }) {}

/** The boxes on offer, and what the player has done today. Times are in seconds of the server's clock. */
export class TreasureState extends wireRecord({
  /** How many times the player has dug for a box today. */
  digCount: i8,
  /** Beginning and end of the wait for the next free dig. */
  digCooldownStart: i32,
  digCooldownEnd: i32,
  /** How many times the player has replaced the offers today. */
  offerRefreshCount: i32,
  /** When the server replaces the offers next. */
  nextOffersTime: i32,
  /** How many times the player has helped other members today. */
  helpCount: i8,
  offers: list(i8, record(OfferedBox)),
}) {}

/** A box that the player digs out. */
export class OwnBox extends wireRecord({
  id: i16,
  templateId: i32,
  endTime: i32,
  /** When the player can ask for help again. */
  nextHelpTime: i32,
  /** Empty without a helper. */
  helperName: nameStr,
}) {}

export class OwnBoxes extends wireRecord({ boxes: list(i8, record(OwnBox)) }) {}

/** A box of another member, who wants help or gets it from the player. */
export class MemberBox extends wireRecord({
  ownerId: num64,
  id: i16,
  templateId: i32,
  /** The player's own user id if he helps with the box, otherwise 0. */
  helperId: num64,
  endTime: i32,
  ownerCareer: i8,
  ownerName: nameStr,
}) {}

export class MemberBoxes extends wireRecord({ boxes: list(i8, record(MemberBox)) }) {}

/**
 * The club treasures (家族宝藏): members dig for boxes, which takes some hours, and help each other. The first fields are
 * those of `TreasureState`. All lists begin with the best boxes.
 */
export class FamilyTreasuresInfo extends EventDispatcher {
  digCount = 0
  digCooldownStart = 0
  digCooldownEnd = 0
  offerRefreshCount = 0
  nextOffersTime = 0
  helpCount = 0
  offers: readonly OfferedBox[] = []

  ownBoxes: readonly OwnBox[] = []
  memberBoxes: readonly MemberBox[] = []
  /** False while the player helps with a box, because he can only help with one at a time. */
  canHelpOthers = true

  updateBaseInfo(bytes: ByteArray) {
    Object.assign(this, new TreasureState().readFrom(bytes))
    this.offers = this.offers.toSorted(compareBoxes)
    this.updatePopState(TreasureTab.dig)
    this.tell(EventNames.familyTreasuresListUpdate)
  }

  updateMyTreasures(bytes: ByteArray) {
    this.ownBoxes = new OwnBoxes().readFrom(bytes).boxes.sort(compareBoxes)
    this.updatePopState(TreasureTab.own)
    this.tell(EventNames.myFamilyTreasuresListUpdate)
  }

  /** The box with which the player helps comes first. */
  updateHelpList(bytes: ByteArray) {
    const { boxes } = new MemberBoxes().readFrom(bytes)
    this.memberBoxes = boxes.sort((one, other) => other.helperId - one.helperId || compareBoxes(one, other))
    this.canHelpOthers = boxes.every(({ helperId }) => helperId === 0)
    this.updatePopState(TreasureTab.help)
    this.tell(EventNames.familyTreasuresHelpListUpdate)
  }

  /** How many times the player can still dig today. */
  get digsLeft() {
    return (getDailyLimits()?.wabao_times ?? 0) - this.digCount
  }

  /** How many times the player can still help other members today. */
  get helpsLeft() {
    return (getDailyLimits()?.help_times ?? 0) - this.helpCount
  }

  /** Whether the next dig costs nothing. */
  get isDigFree() {
    return gameData.serverTime.getSystemTimeSec() >= this.digCooldownEnd
  }

  /** Updates the red dot on a tab of the treasure window. */
  updatePopState(tab: number) {
    this.tell(EventNames.familyTreasuresPopUpdate, [tab, this.needsRedDot(tab)])
  }

  /** Whether the player has left his club, but can still claim boxes from it. */
  isNoClubButHasTask() {
    const hasClub = gameData.selfPlayerInfo?.clubId !== 0
    const isHelping = !this.canHelpOthers
    return !hasClub && (this.ownBoxes.length > 0 || isHelping)
  }

  clearData() {
    Object.assign(this, new TreasureState())
    this.ownBoxes = []
    this.memberBoxes = []
    this.canHelpOthers = true
  }

  /** A tab has a red dot while the player can do something there for free. */
  private needsRedDot(tab: number) {
    if (tab === TreasureTab.dig) return this.isDigFree && this.digsLeft > 0
    if (tab === TreasureTab.own) return this.ownBoxes.some(isDugOut)
    const canHelp = this.canHelpOthers && this.memberBoxes.length > 0
    return canHelp || this.memberBoxes.some(isDugOut)
  }
}

function getDailyLimits() {
  return gameData.allTemplates.familyTreasuresBaseTemplateList.list.get(DAILY_LIMITS_ID)
}

function isDugOut({ endTime }: { endTime: number }) {
  return endTime <= gameData.serverTime.getSystemTimeSec()
}

/** The best boxes first. */
function compareBoxes(one: { templateId: number }, other: { templateId: number }) {
  return getBoxGrade(other) - getBoxGrade(one)
}

function getBoxGrade({ templateId }: { templateId: number }) {
  return gameData.allTemplates.familyTreasuresBoxTemplateList.getBoxInfoById(templateId)?.stage ?? 0
}
