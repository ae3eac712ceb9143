import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { TokenUpgrade } from '../bondMessages'

/**
 * What marriage and sworn brotherhood have in common. The pledge is the ring of a marriage or the token of an oath:
 * it can be improved, and the partners can split its price.
 */
export interface Bond {
  /** The type in the template tables. */
  readonly type: number
  /** The number of partners. */
  readonly size: number
  /** The player's current state. The grade is 0 if he has never had a pledge. */
  getState(): { grade: number; level: number; isBound: boolean }
  /** Dispatched by `marryOathInfo` when the state has changed. */
  readonly event: typeof EventNames.marry_infoUpdate | typeof EventNames.oath_infoUpdate
  strengthen(): void
  raiseGrade(grade: number): void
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
  raiseGrade: grade => facade.marryOathMessageSender.sendAdvanceRing(grade),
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

export function findPledge({ type }: Bond, grade: number) {
  return gameData.allTemplates.marryOathTemplateList.getTemplate(type, grade)
}

/** What each partner pays if the price is split. */
export function getShare({ size }: Bond, price: number) {
  return Math.ceil(price / size)
}
