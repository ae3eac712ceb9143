/** Appends to the list that stands under a key, which the first value of the key begins. */
export function fileUnder<K, V>(lists: Map<K, V[]>, key: K, value: V) {
  const list = lists.get(key)
  if (list) list.push(value)
  else lists.set(key, [value])
}
