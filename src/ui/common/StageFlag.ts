import { gameData } from '../../core/roots'
import { NameType } from '../../data/NameType'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { NumberView } from './NumberView'

/** The numbers are rotated with the ribbon across the corner. */
const FLAG_ANGLE = 45
const CHINESE_DIGIT_SET = 7
const DIGIT_SET = 1

/** A ribbon in the corner of a cell with the stage and star of appearance equipment. */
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
    this.stageLabel = this.addNumber(CHINESE_DIGIT_SET, 0.8, 33, 43)
    this.starLabel = this.addNumber(DIGIT_SET, 0.5, 47, 29)
  }

  /** `starCount` includes the stars of all previous stages. */
  setStar(starCount: number) {
    const { advanceTemplateList } = gameData.allTemplates
    this.stageLabel.setNumber(NameType.getChineseNumber(advanceTemplateList.getStageByStar(starCount)))
    this.starLabel.setNumber(advanceTemplateList.getCurrentStar(starCount))
  }

  private addNumber(type: number, scale: number, x: number, y: number) {
    const number = this.addOwn(new NumberView())
    number.setType(type, null, scale)
    number.rotation = FLAG_ANGLE
    number.setPosition(x, y)
    return number
  }
}
