import { gameData } from '../core/roots'

// Chinese characters count twice
const MIN_NAME_WIDTH = 4
const MAX_NAME_WIDTH = 10

/** The text key for names that are too short or too long. */
export const WRONG_LENGTH_KEY = 'start.loginTips3'

/** Checks the name for a character. Returns the text key of the reason why it is refused, or null if it is allowed. */
export function getNameRefusalKey(name: string) {
  const filters = gameData.wordFiltersInfo
  const width = filters?.getStringLen(name) ?? name.length
  if (width < MIN_NAME_WIDTH || width > MAX_NAME_WIDTH) return WRONG_LENGTH_KEY
  return filters?.checkName(name) === false ? 'start.loginTips8' : null
}
