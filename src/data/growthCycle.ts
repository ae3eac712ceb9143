import type { PropertyValue } from './PropertyValue'

/** The levels up to `top`. Each of them raises one property by the amount that `increments` has for this property. */
export interface LevelRange {
  top: number
  increments: readonly PropertyValue[]
}

/**
 * What the levels up to `level` have added to each property (slot). Each level raises one property in turn: with seven
 * properties, levels 1, 8 and 15 raise the first one.
 */
export function sumGrowth(ranges: readonly LevelRange[], slotCount: number, level: number) {
  return Array.from({ length: slotCount }, (_, slot) => {
    const timesRaised = Math.ceil((level - slot) / slotCount)
    return sumSlotGrowth(ranges, slotCount, slot, timesRaised)
  })
}

/**
 * What one property has gained when levels have raised it `timesRaised` times. Each round of levels raises every
 * property once. Levels behind the last full round of a `LevelRange` do not count.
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

/** The amount by which reaching a level raises its property; 0 above the last range. */
export function getGrowthStep(ranges: readonly LevelRange[], slotCount: number, nextLevel: number) {
  const range = ranges.find(({ top }) => top >= nextLevel)
  return range?.increments[(nextLevel - 1) % slotCount]?.value ?? 0
}
