type Gift =
  readonly [templateId: number, count: number] | readonly [templateId: number, count: number, level: number]

const DIAMONDS: Gift = [100004, 88]
const COPPER: Gift = [100003, 200000]

/** The gifts for a new character, by career: a strengthened weapon, diamonds and copper. */
export const welcomeGifts: Readonly<Record<number, readonly Gift[]>> = {
  1: [[180001, 1, 3], DIAMONDS, COPPER],
  2: [[180101, 1, 3], DIAMONDS, COPPER],
}
