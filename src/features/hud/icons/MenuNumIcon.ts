import { facade } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { NumberView } from '../../../ui/common/NumberView'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { IconZOrder, MenuBaseIcon, RED_DOT_OFFSET } from './MenuBaseIcon'

const RED_DOT_SCALE = 1.5
const TEXT_SCALE = 0.9

/** An icon with a number in its red dot, such as the number of unread mails. */
export class MenuNumIcon extends MenuBaseIcon {
  private countRedDot: QVSprite | null = null
  private countView: NumberView | null = null

  /** Without a count the red dot is removed. */
  setShowNumPop(count = 0) {
    if (count <= 0) {
      this.countRedDot = this.removePart(this.countRedDot)
      this.countView = this.removePart(this.countView)
      return
    }
    this.countRedDot ??= this.makeRedDot()
    this.countView ??= this.makeCountView()
    this.countView.setNumber(count)
  }

  getCount() {
    return Number(this.countView?.text ?? 0)
  }

  private makeRedDot() {
    const dot = new QVSprite()
    dot.setFrame('icon/ui_numTipIcon.png')
    dot.setScale(RED_DOT_SCALE)
    return this.addPart(dot, facade.layerManager.mainMenuContainer, IconZOrder.text, RED_DOT_OFFSET)
  }

  private makeCountView() {
    const view = new NumberView()
    view.setType(0, ColorType.yellow, TEXT_SCALE)
    return this.addPart(view, facade.layerManager.mainMenuContainer, IconZOrder.above, RED_DOT_OFFSET)
  }
}
