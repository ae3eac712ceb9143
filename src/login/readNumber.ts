/** Reads a number from the login service, which sends numbers as texts and leaves out zeros. */
export function readNumber(value: unknown) {
  return Number.parseInt(String(value ?? 0), 10) || 0
}
