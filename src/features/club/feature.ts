import { ModuleIds } from '../../data/ModuleIds'
import { TabModule } from '../../ui/layers/TabModule'
import type { Feature } from '../Feature'
import { FamilyTreasuresPanel } from './treasures/FamilyTreasuresPanel'
import { JiazuWarFollowPanel } from './war/JiazuWarFollowPanel'
import { JiazuWarGuwuPanel } from './war/JiazuWarGuwuPanel'
import { ClubController } from './window/ClubController'

export const feature: Feature = {
  panels: { FamilyTreasuresPanel, JiazuWarFollowPanel, JiazuWarGuwuPanel },
  modules: { [ModuleIds.club]: () => new TabModule(new ClubController()) },
}
