import type { Feature } from '../Feature'
import { RelivePanel } from './RelivePanel'
import { WorldMapPanel } from './WorldMapPanel'

export const feature: Feature = {
  panels: { RelivePanel, WorldMapPanel },
}
