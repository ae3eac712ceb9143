import { ModuleBase } from '../core/ModuleBase'
import type { AttackTester } from './AttackTester'
import type { FlyTester } from './FlyTester'
import type { JumpTester } from './JumpTester'
import type { MapShakeBehavior } from './MapShakeBehavior'
import type { MapTester } from './MapTester'
import type { MapController } from './map/MapController'
import type { SceneController } from './map/SceneController'
import type { PickupTester } from './PickupTester'
import type { RoleVisibleTester } from './RoleVisibleTester'
import type { SceneCollectController } from './roles/SceneCollectController'
import type { SceneDropController } from './roles/SceneDropController'
import type { SceneGateController } from './roles/SceneGateController'
import type { SceneMonsterController } from './roles/SceneMonsterController'
import type { SceneNpcController } from './roles/SceneNpcController'
import type { ScenePetController } from './roles/ScenePetController'
import type { ScenePlayerController } from './roles/ScenePlayerController'
import type { SceneInfo } from './SceneInfo'
import type { SceneMessageSender } from './SceneMessageSender'
import type { WalkTester } from './walk/WalkTester'

/** The world that the player walks in: through here all of its parts reach one another. */
export class SceneModule extends ModuleBase {
  sceneInfo!: SceneInfo
  sceneController!: SceneController
  mapController!: MapController
  sceneMessageSender!: SceneMessageSender

  // The views, kind by kind
  scenePlayerController!: ScenePlayerController
  sceneNpcController!: SceneNpcController
  sceneCollectController!: SceneCollectController
  sceneMonsterController!: SceneMonsterController
  sceneGateController!: SceneGateController
  sceneDropController!: SceneDropController
  scenePetController!: ScenePetController

  roleVisibleTester!: RoleVisibleTester
  walkTester!: WalkTester
  mapTester!: MapTester
  flyTester!: FlyTester
  attackTester!: AttackTester
  pickupTester!: PickupTester
  jumpTester!: JumpTester
  mapShakeBehavior!: MapShakeBehavior
}
