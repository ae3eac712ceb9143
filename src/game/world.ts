import type { ModuleMaker } from '../core/ModuleManager'
import { ModuleIds } from '../data/ModuleIds'
import { SceneModule } from '../scene/SceneModule'

/**
 * The second script, which comes while the player logs in: the scene and every panel. Each feature stands here with
 * the id that opens it.
 */
export const modules: readonly [id: number, make: ModuleMaker][] = [
  [ModuleIds.sceneModule, () => new SceneModule()],
]
