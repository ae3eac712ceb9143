import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneController } from '../map/SceneController'
import type { GateInfo } from '../models/GateInfo'
import { ObjectViewController } from './ObjectViewController'
import { SceneGate } from './SceneGate'

/** Shows the gates to other maps that are near the local player. */
export class SceneGateController extends ObjectViewController<GateInfo, SceneGate> {
  constructor(sceneController: SceneController) {
    const { sceneGateList } = sceneController.sceneInfo
    super(sceneController, sceneGateList, EventNames.sceneInfo_addGate, EventNames.sceneInfo_removeGate)
  }

  updateVisibleByPos(point: Readonly<Point>) {
    const { roleVisibleTester } = this.sceneModule
    for (const [info, view] of this.views) view.setShown(roleVisibleTester.checkGateShow(info, point))
  }

  gateClick(view: SceneGate) {
    this.sceneModule.walkTester.walkToGate(view.getRoleInfo().getObjId())
  }

  /** A player who enters the same map again keeps its gates. */
  override clear() {
    if (gameData.preMapId !== gameData.currentMapId) super.clear()
  }

  /** Hidden gates work, but have no view. */
  protected override makeView(info: GateInfo) {
    return info.getTemplate().isHide ? null : new SceneGate()
  }

  protected override checkShow(info: GateInfo) {
    return this.sceneModule.roleVisibleTester.checkGateShow(info)
  }
}
