import { gameData } from '../../core/roots'

/** The crop of a garden. Times are in seconds of the server's clock. */
export interface Crop {
  /** 0 without a crop. */
  seedId: number
  seedTime: number
  waterTime: number
}

export function getNow() {
  return gameData.serverTime.getSystemTimeSec()
}

export function findSeedTemplate({ seedId }: Crop) {
  return gameData.allTemplates.seedTemplateList.getInfoById(seedId)
}

/** When the crop is ripe, in seconds of the server's clock; 0 without a crop. */
export function getRipeTime(crop: Crop) {
  const seed = findSeedTemplate(crop)
  return seed ? crop.seedTime + seed.ripeTime : 0
}

export function isRipe(crop: Crop) {
  const seed = findSeedTemplate(crop)
  return seed !== undefined && crop.seedTime + seed.ripeTime <= getNow()
}

/** A ripe crop needs no water. */
export function isDry(crop: Crop) {
  const seed = findSeedTemplate(crop)
  return seed !== undefined && !isRipe(crop) && crop.waterTime + seed.target.waterTime < getNow()
}
