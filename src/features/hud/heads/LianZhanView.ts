import { NumberView } from '../../../ui/common/NumberView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const DIGITS = 8
/** From the middle of the flag to the end of the number. */
const GAP = 25

/** How many the player has killed in a row. */
export class LianZhanView extends QVNode {
  private readonly label = this.addOwn(new NumberView(), 1)

  constructor() {
    super()
    this.addOwn(new QVSprite()).setFrame('flag/ui_zhanFlag.png')
    this.label.setType(DIGITS)
    this.label.setAnchorPoint(1, 0.5)
    this.label.setPosition(-GAP, 0)
  }

  setData(value: number) {
    this.label.setNumber(Math.abs(value))
  }
}
