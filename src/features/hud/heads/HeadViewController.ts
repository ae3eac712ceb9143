import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { MonsterInfo } from '../../../scene/models/MonsterInfo'
import { ScenePlayerInfo } from '../../../scene/models/ScenePlayerInfo'
import { Belongings } from '../../../ui/widgets/Belongings'
import type { ScenePanelController } from '../ScenePanelController'
import { MonsterHeadView } from './MonsterHeadView'
import { PlayerHeadView } from './PlayerHeadView'
import { SelfHeadView } from './SelfHeadView'

const HEIGHT = 100
const TARGET_X = 345
/** Under and over the icons of the menu. */
const SELF_ORDER = 2
const TARGET_ORDER = 11

/** The own head, and beside it the boss or the player whom he has selected. */
export class HeadViewController {
  readonly selfHeadView = new SelfHeadView()
  readonly monsterHeadView = new MonsterHeadView()
  readonly playerHeadView = new PlayerHeadView()
  private readonly belongings = new Belongings(this)

  constructor(private readonly controller: ScenePanelController) {
    this.add(this.selfHeadView, 0, SELF_ORDER)
    this.add(this.monsterHeadView, TARGET_X, TARGET_ORDER)
    this.add(this.playerHeadView, TARGET_X, TARGET_ORDER)
    const { sceneInfo } = controller
    this.belongings.follow(sceneInfo.scenePlayerList, EventNames.sceneInfo_selfInfo, this.setSelfComplete)
    this.belongings.follow(sceneInfo, EventNames.sceneInfo_selectChange, this.changeTargetInfo)
    this.setSelfComplete()
  }

  setSelfComplete() {
    this.selfHeadView.setSceneObjInfo(this.controller.sceneInfo.scenePlayerList.selfPlayer)
  }

  /** They share a zone: who goes leaves it to who comes. */
  changeTargetInfo() {
    const target = this.controller.sceneInfo.getCurrentSelectObjInfo()
    const boss = target instanceof MonsterInfo && target.template?.isBoss ? target : null
    const player = target instanceof ScenePlayerInfo ? target : null
    if (boss) this.playerHeadView.setSceneObjInfo(null)
    this.monsterHeadView.setSceneObjInfo(boss)
    if (!boss) this.playerHeadView.setSceneObjInfo(player)
    facade.dispatcher.tell(EventNames.mainmenu_coverUpdate)
  }

  /** What the head of the other one covers. */
  getTargetBoxes() {
    return [this.monsterHeadView, this.playerHeadView]
      .filter(({ visible }) => visible)
      .map(view => view.getBox())
  }

  dispose() {
    this.belongings.dispose()
  }

  private add(view: SelfHeadView | MonsterHeadView | PlayerHeadView, x: number, order: number) {
    view.setPosition(x, gameData.winHeight - HEIGHT)
    facade.layerManager.mainMenuContainer.addChild(view, order)
    this.belongings.own(view)
  }
}
