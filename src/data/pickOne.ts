/** One of them by chance; nothing of an empty list. */
export function pickOne<T>(list: readonly T[]) {
  return list[Math.floor(Math.random() * list.length)]
}
