/** Stores a value that a client has sent, and drops the oldest one if there are too many. */
export function storeLimited<K, V>(kept: Map<K, V>, key: K, value: V, most: number) {
  kept.delete(key)
  kept.set(key, value)
  const [oldest] = kept.keys()
  if (kept.size > most) kept.delete(oldest!)
}
