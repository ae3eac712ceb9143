import type { Feature } from '../Feature'
import { NpcPanel } from './npc/NpcPanel'
import { SceneTaskPanel } from './track/SceneTaskPanel'

export const feature: Feature = {
  panels: { NpcPanel, SceneTaskPanel },
}
