import { gameData } from '../../core/roots'
import { NameType } from '../../data/NameType'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { NumberView } from './NumberView'

/** Along the corner flag. */
const ANGLE = 45
const CHINESE_DIGITS = 7
const DIGITS = 1

/** The corner of a cell that tells the stage of advance equipment, and the star within it. */
export class StageFlag extends QVNode {
  private readonly stageLabel: NumberView
  private readonly starLabel: NumberView

  constructor() {
    super()
    const flag = this.addOwn(new QVSprite())
    flag.setFrame('flag/ui_advanceEquipFlag.png')
    this.setContentSize(flag.width, flag.height)
    this.setAnchorPoint(0.5, 0.5)
    flag.setPosition(flag.width / 2, flag.height / 2)
    this.stageLabel = this.addNumber(CHINESE_DIGITS, 0.8, 33, 43)
    this.starLabel = this.addNumber(DIGITS, 0.5, 47, 29)
  }

  /** The stars are counted over all stages. */
  setStar(starCount: number) {
    const { advanceTemplateList } = gameData.allTemplates
    this.stageLabel.setNumber(NameType.getChineseNumber(advanceTemplateList.getStageByStar(starCount)))
    this.starLabel.setNumber(advanceTemplateList.getCurrentStar(starCount))
  }

  private addNumber(type: number, scale: number, x: number, y: number) {
    const number = this.addOwn(new NumberView())
    number.setType(type, null, scale)
    number.rotation = ANGLE
    number.setPosition(x, y)
    return number
  }
}
