import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Check } from './Check'
import { hasLevel } from './Check'

/** A level of the club's skill has six steps, and nobody is reminded for less. */
const STEPS = 6

export const isMember = () => gameData.selfPlayerInfo!.clubId > 0

export const checkClubXinfa: Check = () => {
  if (!hasLevel(LevelType.shejiaoLevel)) return undefined
  const { clubInfo, selfPlayerInfo } = gameData
  const price = STEPS * clubInfo.getXinFaPrice()
  return { clubXinfaNum: isMember() && selfPlayerInfo!.moneyInfo.banggong >= price }
}

export const checkClubExpedition: Check = () => {
  if (!hasLevel(LevelType.shejiaoLevel)) return undefined
  const { allTemplates, clubInfo, statInfo } = gameData
  const [first = 0] = allTemplates.copyTemplateList.clubExpeditionCopyList
  const isWaiting = clubInfo.isExpeditionWon
    ? clubInfo.canBeginExpedition()
    : statInfo.countEntriesLeft(first) > 0
  return { clubExpeditionNum: isMember() && isWaiting }
}
