import type { Node } from '../../engine/Node'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { QVProgressBar } from '../widgets/QVProgressBar'
import { QVSprite } from '../widgets/QVSprite'

/**
 * An item with experience, such as a gem in its slot. `speedBar` shows the current experience, `nextSpeedBar` what it
 * would be with the material that the player owns.
 */
export class GoodsProgressCell extends QVNode {
  protected readonly goodsCell: Node = this.find('goodsCell')
  // Shown while the slot is locked
  protected readonly lockIcon = this.find('lockIcon')
  protected readonly lockImg = this.find('lockImg')

  // Value and name of the property that the item gives
  protected readonly proValueLabel = this.find('proValue', QVLabel)
  protected readonly proName = this.find('proName', QVLabel)

  /** Shown if an upgrade is possible. */
  protected readonly upgradeIcon = this.find('upgradeIcon')
  /** The background of both bars. */
  protected readonly speedBg = this.find('speedBg')
  protected readonly speedBar = this.find('speedBar', QVProgressBar)
  protected readonly nextSpeedBar = this.find('nextSpeedBar', QVProgressBar)
  /** Says what unlocks the slot. */
  protected readonly conditionLabel = this.find('conditionLabel', QVLabel)
  protected readonly iconImg = this.find('iconImg', QVSprite)

  constructor() {
    super('goodsProgressCell.ExportJson')
    for (const hidden of [this.lockIcon, this.lockImg, this.upgradeIcon]) hidden.visible = false
    this.speedBar.setPercent(0)
    this.nextSpeedBar.setPercent(0)
  }
}
