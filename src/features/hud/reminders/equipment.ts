import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { ReminderCheck } from './Check'
import { hasLevel } from './Check'

/** The red dot of the weapon soul is lit once the player can pay for this many levels. */
const SOUL_LEVELS_FOR_RED_DOT = 20

/** Whether a worn piece of equipment can be strengthened. */
export const checkStrength: ReminderCheck = () => {
  if (!hasLevel(LevelType.strengthLevel)) return undefined
  return { weaponStrengthNum: gameData.furnaceInfo.checkBodyCanQh() }
}

/** Whether a gem (宝石) can be upgraded. */
export const checkBaoshi: ReminderCheck = () => {
  if (!hasLevel(LevelType.baoshiLevel)) return undefined
  return { weaponBaoshiNum: gameData.furnaceInfo.checkBodyStoneCanUpgrad() }
}

/** Whether the player can pay for several levels of the weapon soul (武魂). */
export const checkWuhun: ReminderCheck = () => {
  if (!hasLevel(LevelType.wuhunLevel)) return undefined
  const { allTemplates, furnaceInfo, selfPlayerInfo } = gameData
  const nextLevel = furnaceInfo.weaponSoulLevel + 1
  const price = allTemplates.wuhunTemplateList.getNeedCopperByLevel(nextLevel)
  if (price === undefined) return { wuhunNum: false }
  return { wuhunNum: selfPlayerInfo!.moneyInfo.money2Enough(SOUL_LEVELS_FOR_RED_DOT * price) }
}

/** Whether the furnace (熔炉) can smelt equipment that is worse than the worn pieces, or of no use to any companion. */
export const checkRonglu: ReminderCheck = () => {
  if (!hasLevel(LevelType.ronglianLevel)) return undefined
  const [worsePieces] = gameData.furnaceInfo.getPotEquipList()
  return { rongluNum: worsePieces.count > 0 }
}
