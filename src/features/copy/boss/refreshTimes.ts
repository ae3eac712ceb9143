import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { BOSS_RESPAWN_HOURS } from '../copyRules'

const HOUR = 3600

/** The next respawn of the world bosses: "14:00", or "次日10:00刷新" after the last one of the day. */
export function formatNextRespawn(text: string | null = null) {
  const time = gameData.serverTime.getZeroPassTime()
  const next = BOSS_RESPAWN_HOURS.find(hour => time < hour * HOUR)
  if (!next) return getText('BossWorldPanel.text3', `${BOSS_RESPAWN_HOURS[0]}:00`)
  return text ? getText(text, `${next}:00`) : `${next}:00`
}
