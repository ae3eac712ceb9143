import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { ReminderCheck } from './Check'
import { hasLevel } from './Check'

/** A round trains each of the six club skills once. The red dot is lit once the player can pay for a whole round. */
const TRAININGS_FOR_RED_DOT = 6

export const isClubMember = () => gameData.selfPlayerInfo!.clubId > 0

/** Whether the player can pay for a round of training his club skills (心法). */
export const checkClubXinfa: ReminderCheck = () => {
  if (!hasLevel(LevelType.shejiaoLevel)) return undefined
  const { clubInfo, selfPlayerInfo } = gameData
  const price = TRAININGS_FOR_RED_DOT * clubInfo.getXinFaPrice()
  return { clubXinfaNum: isClubMember() && selfPlayerInfo!.moneyInfo.banggong >= price }
}

/** Whether the player can fight a boss of the club's expedition, or begin the next expedition. */
export const checkClubExpedition: ReminderCheck = () => {
  if (!hasLevel(LevelType.shejiaoLevel)) return undefined
  const { allTemplates, clubInfo, statInfo } = gameData
  const [first = 0] = allTemplates.copyTemplateList.clubExpeditionCopyList
  const isWaiting = clubInfo.isExpeditionWon
    ? clubInfo.canBeginExpedition()
    : statInfo.countEntriesLeft(first) > 0
  return { clubExpeditionNum: isClubMember() && isWaiting }
}
