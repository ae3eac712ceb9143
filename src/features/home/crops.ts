import { gameData } from '../../core/roots'

/** What grows in somebody's garden. Times are in seconds of the server's clock. */
export interface Crop {
  /** 0 while nothing grows. */
  seedId: number
  seedTime: number
  waterTime: number
}

export function getNow() {
  return gameData.serverTime.getSystemTimeSec()
}

export function findSeed({ seedId }: Crop) {
  return gameData.allTemplates.seedTemplateList.getInfoById(seedId)
}

/** 0 while nothing grows. */
export function getRipeTime(crop: Crop) {
  const seed = findSeed(crop)
  return seed ? crop.seedTime + seed.ripeTime : 0
}

export function isRipe(crop: Crop) {
  const seed = findSeed(crop)
  return seed !== undefined && crop.seedTime + seed.ripeTime <= getNow()
}

/** What is ripe needs no water. */
export function isDry(crop: Crop) {
  const seed = findSeed(crop)
  return seed !== undefined && !isRipe(crop) && crop.waterTime + seed.target.waterTime < getNow()
}
