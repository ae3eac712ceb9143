import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Check } from './Check'
import { hasLevel } from './Check'

/** The red dot is lit once the player can pay for so many levels of his weapon's soul at once. */
const MIN_SOUL_LEVELS = 20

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
  return { wuhunNum: price !== undefined && selfPlayerInfo!.moneyInfo.money2Enough(MIN_SOUL_LEVELS * price) }
}

/** Furnace (熔炉): the bag holds pieces that are worse than the worn ones, or duplicates. */
export const checkRonglu: Check = () => {
  if (!hasLevel(LevelType.ronglianLevel)) return undefined
  const [surplus] = gameData.furnaceInfo.getPotEquipList()
  return { rongluNum: surplus.count > 0 }
}
