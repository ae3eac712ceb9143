import { facade, gameData } from '../core/roots'
import type { Point } from '../engine/geometry'
import type { PetInfo } from './models/PetInfo'
import type { SceneObjectInfo } from './models/SceneObjectInfo'
import type { ScenePlayerInfo } from './models/ScenePlayerInfo'
import type { SceneModule } from './SceneModule'

/** People and gates farther away are not shown. */
const NEAR = 500

/** Decides who and what on the map is shown. */
export class RoleVisibleTester {
  constructor(private readonly sceneModule: SceneModule) {}

  /** Enemies are seen, whatever the player has chosen for the others. */
  checkPlayerShow(player: ScenePlayerInfo) {
    const self = this.sceneModule.sceneInfo.scenePlayerList.selfPlayer
    if (!self) return false
    if (player === self) return true
    if (player.buffInfo.getIsHide()) return false
    if (this.sceneModule.attackTester.playerCanBeAttack(player, false)) return true
    return gameData.gameSetting.showOtherPlayer ?? true
  }

  checkNpcShow(npc: SceneObjectInfo, targetPos?: Readonly<Point>) {
    return !targetPos || facade.stringUtils.getDistance(npc.getPos(), targetPos) <= NEAR
  }

  checkGateShow(gate: SceneObjectInfo, targetPos?: Readonly<Point>) {
    return !targetPos || facade.stringUtils.getDistance(gate.getPos(), targetPos) <= NEAR
  }

  checkMonsterShow(_monster: SceneObjectInfo) {
    return true
  }

  checkCollectShow(_collect: SceneObjectInfo) {
    return true
  }

  /** A pet is seen together with its owner. */
  checkPetShow(pet: PetInfo) {
    if (!gameData.allTemplates.copyTemplateList.isShowPetCharacter(gameData.copyInfo.currentId)) return false
    return this.sceneModule.scenePlayerController.getPlayer(pet.ownerId)?.isShown() ?? false
  }
}
