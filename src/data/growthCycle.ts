import type { PropertyValue } from './PropertyValue'

/** A band of levels up to `top`, and the amount that a level in it adds to each property. */
export interface GrowthBand {
  top: number
  increments: readonly PropertyValue[]
}

/**
 * The sum of everything that the levels up to `level` have added, by slot. A slot is a property. Each level raises one
 * slot in turn: with seven slots, levels 1, 8 and 15 raise the first one.
 */
export function sumGrowth(bands: readonly GrowthBand[], slotCount: number, level: number) {
  return Array.from({ length: slotCount }, (_, slot) => {
    const timesRaised = Math.ceil((level - slot) / slotCount)
    return sumSlotGrowth(bands, slotCount, slot, timesRaised)
  })
}

/** Each round raises every slot once. The top of a band is rounded down to full rounds. */
function sumSlotGrowth(bands: readonly GrowthBand[], slotCount: number, slot: number, timesRaised: number) {
  let sum = 0
  let roundsBelow = 0
  for (const { top, increments } of bands) {
    const topRound = Math.floor(top / slotCount)
    const timesInBand = Math.min(topRound, timesRaised) - roundsBelow
    if (timesInBand > 0) sum += timesInBand * (increments[slot]?.value ?? 0)
    roundsBelow = topRound
  }
  return sum
}

/** The amount that reaching a level adds to its slot; 0 above the last band. */
export function getGrowthStep(bands: readonly GrowthBand[], slotCount: number, nextLevel: number) {
  const band = bands.find(({ top }) => top >= nextLevel)
  return band?.increments[(nextLevel - 1) % slotCount]?.value ?? 0
}
