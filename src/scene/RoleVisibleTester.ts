import { gameData } from '../core/roots'
import type { Point } from '../engine/geometry'
import type { PetInfo } from './models/PetInfo'
import type { SceneObjectInfo } from './models/SceneObjectInfo'
import type { ScenePlayerInfo } from './models/ScenePlayerInfo'
import type { SceneModule } from './SceneModule'

/** Room for a figure with its name, and for a few steps until visibility is checked again, in pixels. */
const VIEW_MARGIN = 150

/** Decides which objects on the map are shown. */
export class RoleVisibleTester {
  constructor(private readonly sceneModule: SceneModule) {}

  /** Enemies are shown even if the player has switched other players off. */
  checkPlayerShow(player: ScenePlayerInfo) {
    const self = this.sceneModule.sceneInfo.scenePlayerList.selfPlayer
    if (!self) return false
    if (player === self) return true
    if (player.buffInfo.getIsHide()) return false
    if (this.sceneModule.attackTester.isFoe(player)) return true
    return gameData.gameSetting.showOtherPlayer ?? true
  }

  checkNpcShow(npc: SceneObjectInfo, targetPos?: Readonly<Point>) {
    return !targetPos || isNearView(npc, targetPos)
  }

  checkGateShow(gate: SceneObjectInfo, targetPos?: Readonly<Point>) {
    return !targetPos || isNearView(gate, targetPos)
  }

  checkMonsterShow(_monster: SceneObjectInfo) {
    return true
  }

  checkCollectShow(_collect: SceneObjectInfo) {
    return true
  }

  /** A pet is shown together with its owner. */
  checkPetShow(pet: PetInfo) {
    if (!gameData.allTemplates.copyTemplateList.isShowPetCharacter(gameData.copyInfo.currentId)) return false
    return this.sceneModule.scenePlayerController.getPlayer(pet.ownerId)?.isShown() ?? false
  }
}

/** Objects up to a full window away count as near: at the end of a map the player stands at the edge of the window. */
function isNearView(object: SceneObjectInfo, from: Readonly<Point>) {
  const { x, y } = object.getPos()
  const { winWidth, winHeight } = gameData
  return Math.abs(x - from.x) <= winWidth + VIEW_MARGIN && Math.abs(y - from.y) <= winHeight + VIEW_MARGIN
}
