import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import type { MonsterInfo } from '../models/MonsterInfo'
import { ObjectViewController } from './ObjectViewController'
import { SceneMonster } from './SceneMonster'

/** Shows the monsters. */
export class SceneMonsterController extends ObjectViewController<MonsterInfo, SceneMonster> {
  constructor(sceneController: SceneController) {
    const { sceneMonsterList } = sceneController.sceneInfo
    super(
      sceneController,
      sceneMonsterList,
      EventNames.sceneInfo_addMonster,
      EventNames.sceneInfo_removeMonster,
    )
  }

  /** The monster that has this id now. A corpse that is still shown may have had the same id. */
  getMonster(id: number) {
    const info = this.sceneInfo.sceneMonsterList.getMonster(id)
    return info && this.getView(info)
  }

  /** One tap selects and attacks a monster. Automatic fighting continues with the new target. */
  doMonsterClick(view: SceneMonster) {
    this.sceneInfo.targeting.attackObject(view.getRoleInfo())
  }

  protected override makeView() {
    return new SceneMonster()
  }

  protected override checkShow(info: MonsterInfo) {
    return this.sceneModule.roleVisibleTester.checkMonsterShow(info)
  }
}
