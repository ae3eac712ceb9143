import type { PropertyValue } from './PropertyValue'

/**
 * A range of levels that ends with `lastLevel`. Each level raises one property, by the amount that `gainsByProperty`
 * has for it.
 */
export interface LevelRange {
  lastLevel: number
  gainsByProperty: readonly PropertyValue[]
}

/**
 * What the levels up to `level` have added to each property. Each level raises one property in turn: with seven
 * properties, levels 1, 8 and 15 raise the first one.
 */
export function sumGains(ranges: readonly LevelRange[], propertyCount: number, level: number) {
  return Array.from({ length: propertyCount }, (_, propertyIndex) => {
    const timesRaised = Math.ceil((level - propertyIndex) / propertyCount)
    return sumGainsOfProperty(ranges, propertyCount, propertyIndex, timesRaised)
  })
}

/**
 * What one property has gained when levels have raised it `timesRaised` times. A round is a run of levels that raises
 * each property once. If it begins in one range and ends in the next, all its levels have the gains of the next range.
 * A round that ends above the last range adds nothing.
 */
function sumGainsOfProperty(
  ranges: readonly LevelRange[],
  propertyCount: number,
  propertyIndex: number,
  timesRaised: number,
) {
  let sum = 0
  let roundsBefore = 0
  for (const { lastLevel, gainsByProperty } of ranges) {
    const fullRounds = Math.floor(lastLevel / propertyCount)
    const timesInRange = Math.max(0, Math.min(fullRounds, timesRaised) - roundsBefore)
    sum += timesInRange * (gainsByProperty[propertyIndex]?.value ?? 0)
    roundsBefore = fullRounds
  }
  return sum
}

/** The amount by which reaching a level raises its property; 0 above the last range. */
export function getGainOfLevel(ranges: readonly LevelRange[], propertyCount: number, nextLevel: number) {
  const range = ranges.find(({ lastLevel }) => lastLevel >= nextLevel)
  return range?.gainsByProperty[(nextLevel - 1) % propertyCount]?.value ?? 0
}
