import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneController } from '../map/SceneController'
import type { NpcInfo } from '../models/NpcInfo'
import { ObjectViewController } from './ObjectViewController'
import { SceneNpc } from './SceneNpc'

/** Shows the NPCs near the local player. */
export class SceneNpcController extends ObjectViewController<NpcInfo, SceneNpc> {
  constructor(sceneController: SceneController) {
    const { sceneNpcList } = sceneController.sceneInfo
    super(sceneController, sceneNpcList, EventNames.sceneInfo_addNpc, EventNames.sceneInfo_removeNpc)
  }

  updateVisibleByPos(point: Readonly<Point>) {
    const { roleVisibleTester } = this.sceneModule
    for (const [info, view] of this.views) view.setShown(roleVisibleTester.checkNpcShow(info, point))
  }

  npcClick(view: SceneNpc) {
    const npc = view.getRoleInfo()
    this.sceneInfo.setCurrentSelectObjInfo(npc)
    this.sceneModule.walkTester.walkToNPC(npc.getObjId())
  }

  /** A player who enters the same map again keeps its NPCs. */
  override clear() {
    if (gameData.preMapId !== gameData.currentMapId) super.clear()
  }

  protected override makeView() {
    return new SceneNpc()
  }

  protected override checkShow(info: NpcInfo) {
    const selfPos = this.sceneInfo.scenePlayerList.selfPlayer?.getPos()
    return this.sceneModule.roleVisibleTester.checkNpcShow(info, selfPos)
  }
}
