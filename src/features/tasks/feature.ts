import type { Feature } from '../Feature'
import { GuideClickContainer } from './guide/GuideClickContainer'
import { NpcPanel } from './npc/NpcPanel'
import { GuideRiderView } from './story/GuideRiderView'
import { NewlyCopyTalkView } from './story/NewlyCopyTalkView'
import { TaskCompleteView } from './story/TaskCompleteView'
import { SceneTaskPanel } from './track/SceneTaskPanel'

const panels = {
  GuideClickContainer,
  GuideRiderView,
  NewlyCopyTalkView,
  NpcPanel,
  SceneTaskPanel,
  TaskCompleteView,
}
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  panels,
}
