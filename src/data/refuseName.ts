import { gameData } from '../core/roots'

/** Chinese letters count twice. */
const SHORTEST_NAME = 4
const LONGEST_NAME = 10

export const WRONG_LENGTH = 'start.loginTips3'

/** The key of the text that says why no player may be called so, or nothing. */
export function refuseName(name: string) {
  const filters = gameData.wordFiltersInfo
  const length = filters?.getStringLen(name) ?? name.length
  if (length < SHORTEST_NAME || length > LONGEST_NAME) return WRONG_LENGTH
  return filters?.checkName(name) === false ? 'start.loginTips8' : null
}
