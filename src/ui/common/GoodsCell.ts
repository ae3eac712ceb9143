import { facade } from '../../core/roots'
import { IconPathType } from '../../data/IconPathType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { BaseGridCell } from './BaseGridCell'
import { StageFlag } from './StageFlag'

/** The middle of a cell that stands with its lower left corner at its place. */
const MIDDLE = 41
const ICON_SCALE = 1.2
const STAGE_ORDER = 4

/** What the cells of items and of advance equipment share: the picture of a grade, and the corner with the stage. */
export abstract class GoodsCell extends BaseGridCell<ItemTemplateInfo> {
  private stageFlag: StageFlag | null = null

  constructor(
    isGround?: boolean,
    offsetX = MIDDLE,
    offsetY = MIDDLE,
    isSwallow?: boolean,
    isListener?: boolean,
  ) {
    super(isGround, offsetX, offsetY, isSwallow, isListener)
    this.icon.setScale(ICON_SCALE)
  }

  /** The higher grades of advance equipment have pictures of their own. */
  protected abstract getGrade(): number

  /** Of advance equipment, by its stars. */
  setStageFlag(starCount: number) {
    if (!this.stageFlag) {
      this.stageFlag = new StageFlag()
      this.stageFlag.setPosition(this.offsetX + 10, this.offsetY + 10)
      this.addChild(this.stageFlag, STAGE_ORDER)
    }
    this.stageFlag.setStar(starCount)
  }

  clearStageFlag() {
    this.stageFlag?.dispose()
    this.stageFlag = null
  }

  override dispose() {
    this.clearStageFlag()
    super.dispose()
  }

  protected getPath() {
    const grade = this.getGrade()
    const { iconPath } = this.getInfo()!
    return facade.resPath.getIconPath(`${iconPath}${grade > 0 ? grade : ''}`, IconPathType.item)
  }

  protected getBgPath() {
    return 'cell/ui_cell1.png'
  }
}
