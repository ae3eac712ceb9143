import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { TokenWork } from '../bondMessages'

/** What marriage and sworn brotherhood have in common: a pledge that grows, for whose price all can share. */
export interface Bond {
  /** In the tables. */
  readonly type: number
  /** How many are bound by it. */
  readonly size: number
  /** How it stands: the grade is 0 for who has never had a pledge. */
  read(): { grade: number; level: number; isBound: boolean }
  /** The model tells it when the server has told how it stands. */
  readonly event: typeof EventNames.marry_infoUpdate | typeof EventNames.oath_infoUpdate
  strengthen(): void
  raise(grade: number): void
  break(): void
}

export const marriage: Bond = {
  type: CommonStaticType.sheJiao_marry,
  size: 2,
  read() {
    const { marryId, marryType, marryLevel } = gameData.marryOathInfo
    return { grade: marryType, level: marryLevel, isBound: marryId > 0 }
  },
  event: EventNames.marry_infoUpdate,
  strengthen: () => facade.marryOathMessageSender.sendStrengthLevelUp(),
  raise: grade => facade.marryOathMessageSender.sendAdvanceRing(grade),
  break: () => facade.marryOathMessageSender.sendBreakMarry(),
}

export const oath: Bond = {
  type: CommonStaticType.sheJiao_oath,
  size: 3,
  read() {
    const { oathPos, oathType, oathLevel } = gameData.marryOathInfo
    return { grade: oathType, level: oathLevel, isBound: oathPos > 0 }
  },
  event: EventNames.oath_infoUpdate,
  strengthen: () => facade.marryOathMessageSender.sendAdvanceXinWu(TokenWork.strengthen),
  raise: () => facade.marryOathMessageSender.sendAdvanceXinWu(TokenWork.raise),
  break: () => facade.marryOathMessageSender.sendBreakOath(),
}

export function findPledge({ type }: Bond, grade: number) {
  return gameData.allTemplates.marryOathTemplateList.getTemplate(type, grade)
}

/** What each of them pays. */
export function getShare({ size }: Bond, price: number) {
  return Math.ceil(price / size)
}
