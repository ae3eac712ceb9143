import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { BOSS_RESPAWN_HOURS } from '../copyRules'

/** The text "已刷新", for a boss that can be fought again. */
export const RESPAWNED_TEXT = 'BossWorldPanel.text4'
/** The text "{0}刷新", with the time of the next respawn. */
export const RESPAWN_TIME_TEXT = 'BossWorldPanel.text2'
const SECONDS_PER_HOUR = 3600
/** The text "次日{0}刷新". */
const TOMORROW_TEXT = 'BossWorldPanel.text3'

/**
 * When the world bosses respawn next, such as "14:00". With `textKey`, the time is inserted into that text. After the
 * last respawn of the day, the result is always "次日10:00刷新".
 */
export function formatNextRespawn(textKey?: string) {
  const now = gameData.serverTime.getZeroPassTime()
  const nextHour = BOSS_RESPAWN_HOURS.find(hour => now < hour * SECONDS_PER_HOUR)
  if (nextHour === undefined) return getText(TOMORROW_TEXT, `${BOSS_RESPAWN_HOURS[0]}:00`)
  const time = `${nextHour}:00`
  return textKey ? getText(textKey, time) : time
}
