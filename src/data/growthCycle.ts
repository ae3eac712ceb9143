import type { PropertyValue } from './PropertyValue'

/** A band of levels up to `top`, and the amount that a level in it adds to each property. */
export interface GrowthBand {
  top: number
  increments: readonly PropertyValue[]
}

/**
 * The sum of everything that the levels up to `level` have added, by slot. A slot is a property. Each level raises one
 * slot in turn: with seven slots, levels 1, 8 and 15 raise the first one. The top of a band is rounded down to full
 * rounds.
 */
export function sumGrowth(bands: readonly GrowthBand[], slotCount: number, level: number) {
  const sums = new Array<number>(slotCount).fill(0)
  const fullRounds = Math.floor(level / slotCount)
  const raisedInLastRound = level % slotCount
  let previousTopRound = 0
  for (const { top, increments } of bands) {
    const topRound = Math.floor(top / slotCount)
    for (let slot = 0; slot < slotCount; slot++) {
      const timesRaised = slot < raisedInLastRound ? fullRounds + 1 : fullRounds
      const timesInBand = Math.min(topRound, timesRaised) - previousTopRound
      if (timesInBand > 0) sums[slot]! += timesInBand * (increments[slot]?.value ?? 0)
    }
    previousTopRound = topRound
  }
  return sums
}

/** The amount that reaching a level adds to its slot; 0 above the last band. */
export function getGrowthStep(bands: readonly GrowthBand[], slotCount: number, nextLevel: number) {
  const band = bands.find(({ top }) => top >= nextLevel)
  return band?.increments[(nextLevel - 1) % slotCount]?.value ?? 0
}
