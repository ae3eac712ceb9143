import { ModuleIds } from '../../data/ModuleIds'
import type { Feature } from '../Feature'
import { HomeModule } from './HomeModule'

export const feature: Feature = {
  modules: { [ModuleIds.home]: () => new HomeModule() },
}
