import { gameData } from '../core/roots'
import type { Point } from '../engine/geometry'
import type { PetInfo } from './models/PetInfo'
import type { SceneObjectInfo } from './models/SceneObjectInfo'
import type { ScenePlayerInfo } from './models/ScenePlayerInfo'
import type { SceneModule } from './SceneModule'

/** Of a figure with its name, and of a few steps from one look to the next. */
const MARGIN = 150

/** Decides who and what on the map is shown. */
export class RoleVisibleTester {
  constructor(private readonly sceneModule: SceneModule) {}

  /** Enemies are seen, whatever the player has chosen for the others. */
  checkPlayerShow(player: ScenePlayerInfo) {
    const self = this.sceneModule.sceneInfo.scenePlayerList.selfPlayer
    if (!self) return false
    if (player === self) return true
    if (player.buffInfo.getIsHide()) return false
    if (this.sceneModule.attackTester.isFoe(player)) return true
    return gameData.gameSetting.showOtherPlayer ?? true
  }

  checkNpcShow(npc: SceneObjectInfo, targetPos?: Readonly<Point>) {
    return !targetPos || isInReach(npc, targetPos)
  }

  checkGateShow(gate: SceneObjectInfo, targetPos?: Readonly<Point>) {
    return !targetPos || isInReach(gate, targetPos)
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

/** At the end of a map the player stands at an edge of the window, which shows its whole size on one side of him. */
function isInReach(object: SceneObjectInfo, from: Readonly<Point>) {
  const { x, y } = object.getPos()
  const { winWidth, winHeight } = gameData
  return Math.abs(x - from.x) <= winWidth + MARGIN && Math.abs(y - from.y) <= winHeight + MARGIN
}
