import { PetAutoAttackBehavior } from '../combat/PetAutoAttackBehavior'
import type { SceneController } from '../map/SceneController'
import type { PetInfo } from '../models/PetInfo'
import { ScenePet } from './ScenePet'

/** The view of the local player's pet. It also makes the pet fight beside the local player. */
export class SelfScenePet extends ScenePet {
  private autoAttack: PetAutoAttackBehavior | null = null

  override initView(info: PetInfo, controller: SceneController) {
    super.initView(info, controller)
    const { selfPlayer } = controller.sceneInfo.scenePlayerList
    if (selfPlayer) this.autoAttack = new PetAutoAttackBehavior(info, selfPlayer.stateInfo)
  }

  override dispose() {
    this.autoAttack?.dispose()
    this.autoAttack = null
    super.dispose()
  }
}
