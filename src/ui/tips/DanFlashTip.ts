import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import { PropertyType } from '../../data/PropertyType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Point } from '../../engine/geometry'
import { ItemGrid } from '../common/ItemGrid'
import { QVLabel } from '../widgets/QVLabel'
import { QVPanel } from '../widgets/QVPanel'
import { FLASH_TIP_HEIGHT, FLASH_TIP_WIDTH } from './FlashTip'

/** The look at another player, who is not told what he could still do. */
const OTHER_PLAYER = 1

/** Tells what the pills of an advance system have given, while a finger rests on their cell. */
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

  /** How many of the pills were used, and how many the current stage allows. */
  setItemTemplateInfo(
    template: ItemTemplateInfo,
    type: number,
    count: number,
    maxCount: number,
    lookType?: number,
  ) {
    const grid = this.own(new ItemGrid())
    grid.setMouseEnabled(false)
    grid.setIsShowCount(false)
    grid.setItemTemplateInfo(template)
    this.find('cellBg').addChild(grid)
    const nameLabel = this.find('nameLabel', QVLabel)
    nameLabel.text = template.name
    nameLabel.color = ColorType.getColorByQuality(template.quality)
    this.find('countLabel', QVLabel).text = `${count}/${maxCount}`

    const fightOfOne = this.showProperty(template, 0, count) + this.showProperty(template, 1, count)
    this.fightLabel.text = getText('common.fightTip', fightOfOne * count)
    if (lookType === OTHER_PLAYER) {
      this.hideHints()
      return
    }
    this.plusFightLabel.text = `+${Math.floor(fightOfOne)}`
    this.plusFightLabel.x = this.fightLabel.x + this.fightLabel.width + 30
    const isFull = count >= maxCount
    const hint = isFull ? 'DanFlashTip.text2' : 'DanFlashTip.text1'
    this.tipsLabel.text = getText(hint, NameType.getAdvanceName(type), template.name)
    if (isFull) this.tipsLabel.color = ColorType.red
  }

  /** As near to the point as the window has room. */
  setPos({ x, y }: Readonly<Point>) {
    const { winWidth, winHeight } = gameData
    this.setPosition(
      Math.max(0, Math.min(x, winWidth - FLASH_TIP_WIDTH)),
      Math.min(y, winHeight - FLASH_TIP_HEIGHT),
    )
  }

  /** Answers the combat power that one pill gives by it. */
  private showProperty({ propertys }: ItemTemplateInfo, i: number, count: number) {
    const [id = 0, value = 0] = propertys.slice(2 * i + 2)
    this.find(`proName${i + 1}`, QVLabel).text = `${PropertyType.getNameByType(id)}：`
    this.find(`proValue${i + 1}`, QVLabel).text = String(value * count)
    return PropertyType.getFight(id, value)
  }

  private hideHints() {
    this.plusFightLabel.text = this.tipsLabel.text = ''
    this.fightLabel.setPosition(this.fightLabel.x + 30, this.fightLabel.y - 10)
    this.find('line2').visible = false
  }
}
