import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import type { DropInfo } from '../models/DropInfo'
import { ObjectViewController } from './ObjectViewController'
import { SceneDrop } from './SceneDrop'

/** Shows the drops (items on the ground). */
export class SceneDropController extends ObjectViewController<DropInfo, SceneDrop> {
  constructor(sceneController: SceneController) {
    const { sceneDropList } = sceneController.sceneInfo
    super(sceneController, sceneDropList, EventNames.sceneInfo_addDrop, EventNames.sceneInfo_removeDrop)
  }

  doDropClick(view: SceneDrop) {
    this.sceneModule.walkTester.walkToDrop(view.getRoleInfo())
  }

  protected override makeView() {
    return new SceneDrop()
  }

  protected override checkShow() {
    return true
  }
}
