import { ModuleIds } from '../data/ModuleIds'
import type { Feature } from '../features/Feature'

const featureLoaders = import.meta.glob<{ feature: Feature }>('../features/*/feature.ts')

const loadScene = async () => {
  const { SceneModule } = await import('../scene/SceneModule')
  return { feature: { modules: { [ModuleIds.sceneModule]: () => new SceneModule() } } }
}

/** Loaders for the scripts that are not needed before the player enters the world: the scene and all features. */
export const worldScripts: readonly (() => Promise<{ feature: Feature }>)[] = [
  loadScene,
  ...Object.values(featureLoaders),
]
