import { facade } from '../../../core/roots'
import { NumberView } from '../../../ui/common/NumberView'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { MenuIcon } from './MenuIcon'

const ICON_SCALE = 0.6
const PART_SCALE = 0.7
const LEVEL_DIGIT_SET = 2
const LEVEL_Z_ORDER = 3
const FLAG_Z_ORDER = 4

/** Shows the player's VIP level. */
export class MenuVipIcon extends MenuIcon {
  private readonly levelLabel = new NumberView()

  constructor() {
    super('icon/ui_vipIcon0.png')
    const { mainMenuContainer } = facade.layerManager
    this.picture.setScale(ICON_SCALE)
    const flag = new QVSprite()
    flag.setFrame('flag/ui_vipFlag.png')
    flag.setScale(PART_SCALE)
    this.addPart(flag, mainMenuContainer, FLAG_Z_ORDER, { x: 0, y: 10 })
    this.levelLabel.setType(LEVEL_DIGIT_SET, null, PART_SCALE)
    this.addPart(this.levelLabel, mainMenuContainer, LEVEL_Z_ORDER, { x: 0, y: -8 })
  }

  setLevelLabel(level: number) {
    this.levelLabel.setNumber(level)
    this.changeImage(`icon/ui_vipIcon${level > 0 ? 1 : 0}.png`)
  }
}
