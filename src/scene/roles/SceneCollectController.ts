import type { GameEvent } from '../../core/GameEvent'
import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import type { CollectInfo } from '../models/CollectInfo'
import type { RemovedCollect } from '../models/SceneCollectList'
import { ObjectViewController } from './ObjectViewController'
import { SceneCollect } from './SceneCollect'

/** Shows the collect points (things to gather). */
export class SceneCollectController extends ObjectViewController<CollectInfo, SceneCollect> {
  constructor(sceneController: SceneController) {
    const { sceneCollectList } = sceneController.sceneInfo
    super(sceneController, sceneCollectList, EventNames.sceneInfo_addCollect)
    sceneCollectList.addEventListener(EventNames.sceneInfo_removeCollect, this.removeCollectHandler, this)
  }

  removeCollectHandler({ data: removed }: GameEvent<RemovedCollect>) {
    for (const info of this.views.keys()) if (info.getObjId() === removed?.id) this.removeView(info)
  }

  /** A tap on the collect point that the player is already gathering does not start again. */
  collectClick(view: SceneCollect) {
    const { selfPlayer } = this.sceneInfo.scenePlayerList
    const collect = view.getRoleInfo()
    if (!selfPlayer || selfPlayer.getCollectId() === collect.getObjId()) return
    if (collect.canCollect(selfPlayer, true)) this.sceneModule.walkTester.walkToCollect(collect)
  }

  protected override makeView() {
    return new SceneCollect()
  }

  protected override checkShow(info: CollectInfo) {
    return this.sceneModule.roleVisibleTester.checkCollectShow(info)
  }
}
