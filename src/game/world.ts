import { ModuleIds } from '../data/ModuleIds'
import type { Feature } from '../features/Feature'
import { SceneModule } from '../scene/SceneModule'

const found = import.meta.glob<{ feature: Feature }>('../features/*/feature.ts', { eager: true })

/** The second script, which comes while the player logs in: the scene and every panel. */
export const features: readonly Feature[] = [
  { modules: { [ModuleIds.sceneModule]: () => new SceneModule() } },
  ...Object.values(found).map(({ feature }) => feature),
]
