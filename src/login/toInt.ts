/** The login service writes numbers as texts and leaves out what is 0. */
export function toInt(value: unknown) {
  return Number.parseInt(String(value ?? 0), 10) || 0
}
