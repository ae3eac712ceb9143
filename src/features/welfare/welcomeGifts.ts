type Gift =
  readonly [templateId: number, count: number] | readonly [templateId: number, count: number, level: number]

const DIAMONDS: Gift = [100004, 88]
const COPPER: Gift = [100003, 200000]

/** What greets a new character, by career: a weapon that is strengthened already, and some money. */
export const welcomeGifts: Readonly<Record<number, readonly Gift[]>> = {
  1: [[180001, 1, 3], DIAMONDS, COPPER],
  2: [[180101, 1, 3], DIAMONDS, COPPER],
}
