import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { TokenUpgrade } from '../bondMessages'

/**
 * A marriage or an oath (sworn brotherhood). Each has a pledge: the ring of a marriage, or the token of an oath. The
 * partners can split its price, and raise its level and its grade.
 */
export interface Bond {
  /** The type of the ring or token in the template tables. */
  readonly type: number
  /** The number of partners. */
  readonly size: number
  /** Grade and level of the player's ring or token, and whether he has partners now. The grade is 0 if he has none. */
  getState(): { grade: number; level: number; isBound: boolean }
  /** `marryOathInfo` dispatches this event when the state has changed. */
  readonly event: typeof EventNames.marry_infoUpdate | typeof EventNames.oath_infoUpdate
  /** Raises the level of the ring or token. */
  strengthen(): void
  /** Exchanges the ring or token for the one of the next grade. */
  raiseGrade(nextGrade: number): void
  break(): void
}

export const marriage: Bond = {
  type: CommonStaticType.sheJiao_marry,
  size: 2,
  getState() {
    const { marryId, marryType, marryLevel } = gameData.marryOathInfo
    return { grade: marryType, level: marryLevel, isBound: marryId > 0 }
  },
  event: EventNames.marry_infoUpdate,
  strengthen: () => facade.marryOathMessageSender.sendStrengthLevelUp(),
  raiseGrade: nextGrade => facade.marryOathMessageSender.sendAdvanceRing(nextGrade),
  break: () => facade.marryOathMessageSender.sendBreakMarry(),
}

export const oath: Bond = {
  type: CommonStaticType.sheJiao_oath,
  size: 3,
  getState() {
    const { oathPos, oathType, oathLevel } = gameData.marryOathInfo
    return { grade: oathType, level: oathLevel, isBound: oathPos > 0 }
  },
  event: EventNames.oath_infoUpdate,
  strengthen: () => facade.marryOathMessageSender.sendAdvanceXinWu(TokenUpgrade.strengthen),
  raiseGrade: () => facade.marryOathMessageSender.sendAdvanceXinWu(TokenUpgrade.raiseGrade),
  break: () => facade.marryOathMessageSender.sendBreakOath(),
}

/** The ring or token of a grade; none for the grade 0. */
export function findPledge({ type }: Bond, grade: number) {
  return gameData.allTemplates.marryOathTemplateList.getTemplate(type, grade)
}

/** What each partner pays if the price is split. */
export function getShare({ size }: Bond, price: number) {
  return Math.ceil(price / size)
}
