import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { NumberView } from './NumberView'

const SCALE = 0.8
const LEVEL_DIGIT_SET = 2

/** The badge with a player's VIP level. */
export class VipBadgeView extends QVNode {
  private readonly icon = this.addOwn(new QVSprite(), 0)
  private readonly levelLabel: NumberView

  constructor() {
    super()
    const flag = this.addOwn(new QVSprite(), 1)
    flag.setFrame('flag/ui_vipFlag.png')
    flag.setPosition(0, 17)
    this.levelLabel = this.addOwn(new NumberView(), 2)
    this.levelLabel.setType(LEVEL_DIGIT_SET)
    this.levelLabel.setPosition(0, -8)
    this.setScale(SCALE)
    this.setLevelLabel(0)
  }

  setLevelLabel(level: number) {
    this.levelLabel.setNumber(level)
    this.icon.setFrame(`icon/ui_vipIcon${level > 0 ? 1 : 0}.png`)
  }
}
