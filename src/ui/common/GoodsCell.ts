import { facade } from '../../core/roots'
import { IconPathType } from '../../data/IconPathType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { BaseGridCell } from './BaseGridCell'
import { StageFlag } from './StageFlag'

/** The centre of the cell, measured from its lower left corner. */
const CELL_CENTRE = 41
const ICON_SCALE = 1.2
const STAGE_FLAG_Z_ORDER = 4

/** The base of the cells of items and of appearance equipment: the item's icon, and a corner flag with its stage. */
export abstract class GoodsCell extends BaseGridCell<ItemTemplateInfo> {
  private stageFlag: StageFlag | null = null

  constructor(
    isGround?: boolean,
    offsetX = CELL_CENTRE,
    offsetY = CELL_CENTRE,
    isSwallow?: boolean,
    isListener?: boolean,
  ) {
    super(isGround, offsetX, offsetY, isSwallow, isListener)
    this.icon.setScale(ICON_SCALE)
  }

  /** The grade of appearance equipment, which has another icon for each grade above 0. */
  protected abstract getGrade(): number

  /** Shows the stage and star of appearance equipment in the cell's corner. */
  setStageFlag(starCount: number) {
    if (!this.stageFlag) {
      this.stageFlag = new StageFlag()
      this.stageFlag.setPosition(this.offsetX + 10, this.offsetY + 10)
      this.addChild(this.stageFlag, STAGE_FLAG_Z_ORDER)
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
