import type { PropertyValue } from './PropertyValue'

/** Levels up to `top`, and what each of them adds to the property whose turn it is. */
export interface GrowthBand {
  top: number
  increments: readonly PropertyValue[]
}

/**
 * What a level gave in all, by slot. Each level raises one slot, in turn: with seven slots, levels 1, 8 and 15
 * raise the first. Band tops count in whole rounds.
 */
export function sumGrowth(bands: readonly GrowthBand[], slotCount: number, level: number) {
  const sums = new Array<number>(slotCount).fill(0)
  const fullRounds = Math.floor(level / slotCount)
  const raisedInLastRound = level % slotCount
  let previousTop = 0
  for (const { top, increments } of bands) {
    const topRound = Math.floor(top / slotCount)
    for (let slot = 0; slot < slotCount; slot++) {
      const raises = Math.min(topRound, slot < raisedInLastRound ? fullRounds + 1 : fullRounds)
      if (raises > previousTop) sums[slot]! += (raises - previousTop) * (increments[slot]?.value ?? 0)
    }
    previousTop = topRound
  }
  return sums
}

/** What reaching a level adds to its slot; nothing above the last band. */
export function getGrowthStep(bands: readonly GrowthBand[], slotCount: number, nextLevel: number) {
  const band = bands.find(({ top }) => top >= nextLevel)
  return band?.increments[(nextLevel - 1) % slotCount]?.value ?? 0
}
