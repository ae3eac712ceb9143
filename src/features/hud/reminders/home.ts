import { gameData } from '../../../core/roots'
import type { ReminderCheck } from './Check'

export const checkHomeTip: ReminderCheck = () => ({ homeNum: gameData.homeInfo.getHomeTip() })
