import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { RETURN_HOURS } from '../copyRules'

const HOUR = 3600

/** When a world boss who has fallen is back: "14:00", or "次日10:00刷新" after the last one. */
export function writeNextReturn(text: string | null = null) {
  const time = gameData.serverTime.getZeroPassTime()
  const next = RETURN_HOURS.find(hour => time < hour * HOUR)
  if (!next) return getText('BossWorldPanel.text3', `${RETURN_HOURS[0]}:00`)
  return text ? getText(text, `${next}:00`) : `${next}:00`
}
