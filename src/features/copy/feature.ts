import type { Feature } from '../Feature'
import { OverCountDownView } from './end/OverCountDownView'
import { SettlementPanel } from './end/SettlementPanel'

export const feature: Feature = {
  panels: { OverCountDownView, SettlementPanel },
}
