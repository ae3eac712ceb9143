import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneController } from '../map/SceneController'
import { type NpcInfo, NpcTaskState } from '../models/NpcInfo'
import { FigureObjectView } from './FigureObjectView'

const NAME_OFFSET_Y = 12
const TASK_ICON_OFFSET_Y = 50

const taskIcons: Readonly<Record<number, string>> = {
  [NpcTaskState.canSubmit]: 'icon/ui_npcTaskIcon3.png',
  [NpcTaskState.canAccept]: 'icon/ui_npcTaskIcon2.png',
  [NpcTaskState.notFinished]: 'icon/ui_npcTaskIcon1.png',
}

/** The view of an NPC, with an icon over its head for the state of its tasks. */
export class SceneNpc extends FigureObjectView<NpcInfo> {
  private readonly taskIcon = this.own(facade.displayFactory.newQVSprite())

  override initView(info: NpcInfo, controller: SceneController) {
    super.initView(info, controller)
    this.taskIcon.setPosition(0, this.getNameHeight() + TASK_ICON_OFFSET_Y)
    this.taskStateUpdate()
  }

  /** The figure is created when the player first comes near, so that distant NPCs load no pictures. */
  protected override onShow() {
    const characterInfo = this._info.getCharacterInfo()
    if (!this.character && characterInfo) this.createFigure(characterInfo, this._info.getTemplate().face)
    super.onShow()
  }

  protected override getFigureTemplate() {
    return this._info.figureTemplate
  }

  protected override getNameHeight() {
    const figure = this.getFigureTemplate()
    return figure ? figure.getPicHeight() + NAME_OFFSET_Y : super.getNameHeight()
  }

  protected taskStateUpdate() {
    const icon = taskIcons[this._info.getTaskState()]
    if (!icon) {
      this.taskIcon.removeFromParent()
      return
    }
    this.taskIcon.setFrame(icon)
    if (!this.taskIcon.parent) this.addChild(this.taskIcon)
  }

  protected override showSelectImg() {
    return true
  }

  protected override getSelectViewPath() {
    return 'ui_greenBottom.png'
  }

  override doMouseClick() {
    this._controller.sceneModule.sceneNpcController.npcClick(this)
  }

  protected override addListeners() {
    super.addListeners()
    this._info.addEventListener(EventNames.sceneInfo_npcState, this.taskStateUpdate, this)
  }

  protected override removeListeners() {
    super.removeListeners()
    this._info.removeEventListener(EventNames.sceneInfo_npcState, this.taskStateUpdate, this)
  }
}
