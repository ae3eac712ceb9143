type Gift =
  | readonly [templateId: number, count: number]
  | readonly [templateId: number, count: number, strengtheningLevel: number]

const IRON_SWORD: Gift = [180001, 1, 3]
const SILK_FAN: Gift = [180101, 1, 3]
const DIAMONDS: Gift = [100004, 88]
const COPPER: Gift = [100003, 200_000]

/** The gifts for a new character, by career. The weapon is already strengthened. */
export const welcomeGifts: Readonly<Record<number, readonly Gift[]>> = {
  1: [IRON_SWORD, DIAMONDS, COPPER],
  2: [SILK_FAN, DIAMONDS, COPPER],
}
