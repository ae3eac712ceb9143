import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import { PropertyType } from '../../data/PropertyType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Point } from '../../engine/geometry'
import { showItemName, showItemPicture } from '../common/showItem'
import { QVLabel } from '../widgets/QVLabel'
import { QVPanel } from '../widgets/QVPanel'
import { FLASH_TIP_HEIGHT, FLASH_TIP_WIDTH } from './FlashTip'
import { getPropertyPair } from './ItemTipBase'

/** The `lookType` for the pills of another player. Their tip does not say how to get more. */
const INSPECTED_PLAYER = 1

/** The tooltip of the pills for a companion: how many were used, and which properties they have given. */
export class DanFlashTip extends QVPanel {
  private readonly fightLabel = this.find('fightLabel', QVLabel)
  private readonly plusFightLabel = this.find('plusFightLabel', QVLabel)
  private readonly tipsLabel = this.find('tipsLabel', QVLabel)

  constructor() {
    super('danFlashTip.ExportJson')
    this.find('countNameLabel', QVLabel).text = '使用数量：'
  }

  getTipHeight() {
    return FLASH_TIP_HEIGHT
  }

  /** `count` is the number of used pills, `maxCount` the limit at the companion's current stage. */
  setItemTemplateInfo(
    template: ItemTemplateInfo,
    type: number,
    count: number,
    maxCount: number,
    lookType?: number,
  ) {
    showItemPicture(this, 'cellBg', template)
    showItemName(this, 'nameLabel', template)
    this.setTexts({ countLabel: `${count}/${maxCount}` })

    const fightOfOne = this.showProperty(template, 0, count) + this.showProperty(template, 1, count)
    this.fightLabel.text = getText('common.fightTip', fightOfOne * count)
    if (lookType === INSPECTED_PLAYER) this.hideHints()
    else this.showHints(template, type, fightOfOne, count >= maxCount)
  }

  /** Shows what the next pill would give. A second line says how to get one, or that the limit is reached. */
  private showHints(template: ItemTemplateInfo, type: number, fightOfOne: number, isFull: boolean) {
    this.plusFightLabel.text = `+${Math.floor(fightOfOne)}`
    this.plusFightLabel.x = this.fightLabel.x + this.fightLabel.width + 30
    const hint = isFull ? 'DanFlashTip.text2' : 'DanFlashTip.text1'
    this.tipsLabel.text = getText(hint, NameType.getAdvanceName(type), template.name)
    if (isFull) this.tipsLabel.color = ColorType.red
  }

  /** Places the tip at the point, but inside the window. */
  setPos({ x, y }: Readonly<Point>) {
    const { winWidth, winHeight } = gameData
    this.setPosition(
      Math.max(0, Math.min(x, winWidth - FLASH_TIP_WIDTH)),
      Math.min(y, winHeight - FLASH_TIP_HEIGHT),
    )
  }

  /**
   * Shows a property and how much all used pills have added to it. Returns the combat power that one pill adds by it.
   */
  private showProperty(template: ItemTemplateInfo, row: number, count: number) {
    const { id, value } = getPropertyPair(template, row)
    this.setTexts({
      [`proName${row + 1}`]: `${PropertyType.getNameByType(id)}：`,
      [`proValue${row + 1}`]: value * count,
    })
    return PropertyType.getFight(id, value)
  }

  private hideHints() {
    this.plusFightLabel.text = this.tipsLabel.text = ''
    this.fightLabel.setPosition(this.fightLabel.x + 30, this.fightLabel.y - 10)
    this.find('line2').visible = false
  }
}
