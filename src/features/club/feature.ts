import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { FamilyTreasuresPanel } from './treasures/FamilyTreasuresPanel'
import { JiazuWarFollowPanel } from './war/JiazuWarFollowPanel'
import { JiazuWarGuwuPanel } from './war/JiazuWarGuwuPanel'
import { ClubController } from './window/ClubController'

const panels = { FamilyTreasuresPanel, JiazuWarFollowPanel, JiazuWarGuwuPanel }
type Panels = typeof panels

declare module '../Feature' {
  interface PanelClasses extends Panels {}
}

export const feature: Feature = {
  panels,
  modules: { [ModuleIds.club]: () => new TabModule(new ClubController()) },
}
