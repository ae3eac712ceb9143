import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'

const HOUR = 3600
const HOURS = [10, 14, 16, 22]

/** When a world boss who has fallen is back: "14:00", or "次日10:00刷新" after the last one. */
export function writeNextReturn(text: string | null = null) {
  const time = gameData.serverTime.getZeroPassTime()
  const next = HOURS.find(hour => time < hour * HOUR)
  if (!next) return getText('BossWorldPanel.text3', `${HOURS[0]}:00`)
  return text ? getText(text, `${next}:00`) : `${next}:00`
}
