import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Check } from './Check'
import { hasLevel } from './Check'

/** Nobody is reminded of the weapon soul for less levels at once. */
const SOUL_LEVELS = 20

export const checkStrength: Check = () => {
  if (!hasLevel(LevelType.strengthLevel)) return undefined
  return { weaponStrengthNum: gameData.furnaceInfo.checkBodyCanQh() }
}

export const checkBaoshi: Check = () => {
  if (!hasLevel(LevelType.baoshiLevel)) return undefined
  return { weaponBaoshiNum: gameData.furnaceInfo.checkBodyStoneCanUpgrad() }
}

export const checkWuhun: Check = () => {
  if (!hasLevel(LevelType.wuhunLevel)) return undefined
  const { allTemplates, furnaceInfo, selfPlayerInfo } = gameData
  const price = allTemplates.wuhunTemplateList.getNeedCopperByLevel(furnaceInfo.weaponSoulLevel + 1)
  return { wuhunNum: price !== undefined && selfPlayerInfo!.moneyInfo.money2Enough(SOUL_LEVELS * price) }
}

/** Only what is worse than the worn pieces, or there twice: what the furnace itself offers. */
export const checkRonglu: Check = () => {
  if (!hasLevel(LevelType.ronglianLevel)) return undefined
  const [lesser] = gameData.furnaceInfo.getPotEquipList()
  return { rongluNum: lesser.count > 0 }
}
