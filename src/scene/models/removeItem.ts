/** Returns whether the item was in the list. */
export function removeItem<T>(list: T[], item: T) {
  const index = list.indexOf(item)
  if (index >= 0) list.splice(index, 1)
  return index >= 0
}

/** Removes the first item that fits, and returns it; null if none does. */
export function takeFirst<T>(list: T[], fits: (item: T) => boolean): T | null {
  const index = list.findIndex(fits)
  return index < 0 ? null : list.splice(index, 1)[0]!
}
