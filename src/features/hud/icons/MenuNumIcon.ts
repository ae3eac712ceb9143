import { facade } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { NumberView } from '../../../ui/common/NumberView'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { MenuBaseIcon, Order } from './MenuBaseIcon'

const PLACE = { x: 25, y: 25 }
const DOT_SCALE = 1.5
const TEXT_SCALE = 0.9

/** An icon whose dot says how many there are. */
export class MenuNumIcon extends MenuBaseIcon {
  private countDot: QVSprite | null = null
  private countView: NumberView | null = null

  setShowNumPop(count = 0) {
    if (count <= 0) {
      this.countDot = this.detach(this.countDot)
      this.countView = this.detach(this.countView)
      return
    }
    this.countDot ??= this.makeDot()
    this.countView ??= this.makeView()
    this.countView.setNumber(count)
  }

  getCount() {
    return Number(this.countView?.text ?? 0)
  }

  private makeDot() {
    const dot = new QVSprite()
    dot.setFrame('icon/ui_numTipIcon.png')
    dot.setScale(DOT_SCALE)
    return this.attach(dot, facade.layerManager.mainMenuContainer, Order.text, PLACE)
  }

  private makeView() {
    const view = new NumberView()
    view.setType(0, ColorType.yellow, TEXT_SCALE)
    return this.attach(view, facade.layerManager.mainMenuContainer, Order.above, PLACE)
  }
}
