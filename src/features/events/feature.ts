import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { WarPlacePanel } from './battlefield/WarPlacePanel'
import { CifuController } from './blessing/CifuController'
import { CitykingPanel } from './cityKing/CitykingPanel'
import { DouShenPanel } from './duel/DouShenPanel'
import { followPanels } from './follow/followPanels'
import { LlController } from './LlController'
import { matchPanels } from './match/MatchPanel'
import { WarMessageSender } from './WarMessageSender'

const panels = {
  WarMessageSender,
  ...matchPanels,
  ...followPanels,
  DouShenPanel,
  CifuController,
  CitykingPanel,
  WarPlacePanel,
}
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  modules: { [ModuleIds.ll]: () => new TabModule(new LlController()) },
  panels,
}
