/**
 * Reads a whole number. Unlike `parseInt` this can be passed to `map`, whose index `parseInt` would take for a radix.
 */
export function toInt(text: string) {
  return Number.parseInt(text, 10)
}
