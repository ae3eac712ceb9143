import { ModuleIds } from '../data/ModuleIds'
import type { Feature } from '../features/Feature'

const features = import.meta.glob<{ feature: Feature }>('../features/*/feature.ts')

const scene = async () => {
  const { SceneModule } = await import('../scene/SceneModule')
  return { feature: { modules: { [ModuleIds.sceneModule]: () => new SceneModule() } } }
}

/** The scripts that come while the player logs in: the scene, and every panel. */
export const scripts: readonly (() => Promise<{ feature: Feature }>)[] = [scene, ...Object.values(features)]
