import type { PropertyValue } from './PropertyValue'

/** A range of levels up to `top`, and the amount that a level in it adds to each property. */
export interface LevelRange {
  top: number
  increments: readonly PropertyValue[]
}

/**
 * The sum of everything that the levels up to `level` have added, by slot. A slot is a property. Each level raises one
 * slot in turn: with seven slots, levels 1, 8 and 15 raise the first one.
 */
export function sumGrowth(ranges: readonly LevelRange[], slotCount: number, level: number) {
  return Array.from({ length: slotCount }, (_, slot) => {
    const timesRaised = Math.ceil((level - slot) / slotCount)
    return sumSlotGrowth(ranges, slotCount, slot, timesRaised)
  })
}

/**
 * What the levels so far have added to one slot. Each round of levels raises every slot once. A range counts only up to its
 * last full round.
 */
function sumSlotGrowth(ranges: readonly LevelRange[], slotCount: number, slot: number, timesRaised: number) {
  let sum = 0
  let previousTopRound = 0
  for (const { top, increments } of ranges) {
    const topRound = Math.floor(top / slotCount)
    const timesInRange = Math.max(0, Math.min(topRound, timesRaised) - previousTopRound)
    sum += timesInRange * (increments[slot]?.value ?? 0)
    previousTopRound = topRound
  }
  return sum
}

/** The amount that reaching a level adds to its slot; 0 above the last range. */
export function getGrowthStep(ranges: readonly LevelRange[], slotCount: number, nextLevel: number) {
  const range = ranges.find(({ top }) => top >= nextLevel)
  return range?.increments[(nextLevel - 1) % slotCount]?.value ?? 0
}
