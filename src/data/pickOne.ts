/** A random element, or undefined if the list is empty. */
export function pickOne<T>(list: readonly T[]) {
  return list[Math.floor(Math.random() * list.length)]
}
