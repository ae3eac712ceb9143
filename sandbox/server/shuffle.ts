/** Returns the items in a random order. */
export function shuffle<T>(items: readonly T[], random: () => number) {
  return items
    .map(item => ({ item, lot: random() }))
    .sort((one, other) => one.lot - other.lot)
    .map(({ item }) => item)
}
