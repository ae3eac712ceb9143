import { NumberView } from '../../../ui/common/NumberView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const DIGIT_SET = 8
/** Distance from the middle of the flag to the right end of the number. */
const DISTANCE_TO_FLAG = 25

/** The length of the player's kill streak (连斩). */
export class LianZhanView extends QVNode {
  private readonly label = this.addOwn(new NumberView(), 1)

  constructor() {
    super()
    this.addOwn(new QVSprite()).setFrame('flag/ui_zhanFlag.png')
    this.label.setType(DIGIT_SET)
    this.label.setAnchorPoint(1, 0.5)
    this.label.setPosition(-DISTANCE_TO_FLAG, 0)
  }

  setData(value: number) {
    this.label.setNumber(Math.abs(value))
  }
}
