/** Appends a value to the list of a key. Creates the list for the first value. */
export function addToList<K, V>(lists: Map<K, V[]>, key: K, value: V) {
  const list = lists.get(key)
  if (list) list.push(value)
  else lists.set(key, [value])
}
