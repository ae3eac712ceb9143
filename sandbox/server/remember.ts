/** Keeps so many of what clients send, and forgets the oldest: they may send as much as they like. */
export function remember<K, V>(kept: Map<K, V>, key: K, value: V, most: number) {
  kept.delete(key)
  kept.set(key, value)
  const [oldest] = kept.keys()
  if (kept.size > most) kept.delete(oldest!)
}
