import type { Feature } from '../Feature'
import { MainMenu } from './menu/MainMenu'
import { RelivePanel } from './RelivePanel'
import { WorldMapPanel } from './WorldMapPanel'

export const feature: Feature = {
  panels: { MainMenu, RelivePanel, WorldMapPanel },
}
