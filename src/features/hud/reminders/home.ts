import { gameData } from '../../../core/roots'
import type { Check } from './Check'

export const checkHomeTip: Check = () => ({ homeNum: gameData.homeInfo.getHomeTip() })
