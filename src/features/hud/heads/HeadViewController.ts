import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { MonsterInfo } from '../../../scene/models/MonsterInfo'
import { ScenePlayerInfo } from '../../../scene/models/ScenePlayerInfo'
import { Belongings } from '../../../ui/widgets/Belongings'
import type { ScenePanelController } from '../ScenePanelController'
import { MonsterHeadView } from './MonsterHeadView'
import { PlayerHeadView } from './PlayerHeadView'
import { SelfHeadView } from './SelfHeadView'

const PORTRAIT_HEIGHT = 100
const TARGET_PORTRAIT_X = 345
/** Below the icons of the menu. */
const OWN_PORTRAIT_Z_ORDER = 2
/** Above the icons of the menu. */
const TARGET_PORTRAIT_Z_ORDER = 11

/** The portraits at the top of the screen: the local player, and beside him the selected boss or player. */
export class HeadViewController {
  readonly selfHeadView = new SelfHeadView()
  readonly monsterHeadView = new MonsterHeadView()
  readonly playerHeadView = new PlayerHeadView()
  private readonly belongings = new Belongings(this)

  constructor(private readonly controller: ScenePanelController) {
    this.add(this.selfHeadView, 0, OWN_PORTRAIT_Z_ORDER)
    this.add(this.monsterHeadView, TARGET_PORTRAIT_X, TARGET_PORTRAIT_Z_ORDER)
    this.add(this.playerHeadView, TARGET_PORTRAIT_X, TARGET_PORTRAIT_Z_ORDER)
    const { sceneInfo } = controller
    this.belongings.follow(sceneInfo.scenePlayerList, EventNames.sceneInfo_selfInfo, this.setSelfComplete)
    this.belongings.follow(sceneInfo, EventNames.sceneInfo_selectChange, this.changeTargetInfo)
    this.setSelfComplete()
  }

  setSelfComplete() {
    this.selfHeadView.setSceneObjInfo(this.controller.sceneInfo.scenePlayerList.selfPlayer)
  }

  /** Shows the selected target if it is a boss or another player. */
  changeTargetInfo() {
    const target = this.controller.sceneInfo.getCurrentSelectObjInfo()
    const boss = target instanceof MonsterInfo && target.template?.isBoss ? target : null
    const player = target instanceof ScenePlayerInfo ? target : null
    // The portraits of bosses and of players share a touch zone: one has to release it before the other takes it.
    if (!boss) this.monsterHeadView.setSceneObjInfo(null)
    if (!player) this.playerHeadView.setSceneObjInfo(null)
    if (boss) this.monsterHeadView.setSceneObjInfo(boss)
    if (player) this.playerHeadView.setSceneObjInfo(player)
    facade.dispatcher.tell(EventNames.mainmenu_coverUpdate)
  }

  /** The areas of the screen that the target's portrait covers. */
  getTargetPortraitAreas() {
    return [this.monsterHeadView, this.playerHeadView]
      .filter(({ visible }) => visible)
      .map(view => view.getBox())
  }

  dispose() {
    this.belongings.dispose()
  }

  private add(view: SelfHeadView | MonsterHeadView | PlayerHeadView, x: number, order: number) {
    view.setPosition(x, gameData.winHeight - PORTRAIT_HEIGHT)
    facade.layerManager.mainMenuContainer.addChild(view, order)
    this.belongings.own(view)
  }
}
