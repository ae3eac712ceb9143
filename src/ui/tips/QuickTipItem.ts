import { facade } from '../../core/roots'
import { makeBoard } from '../common/board'
import { QVNode } from '../widgets/QVNode'

const WIDTH = 340
const HEIGHT = 37
const TEXT_SCALE = 1.2

/** The bar of one quick tip. */
export class QuickTipItem extends QVNode {
  /** Frames that it has lived. */
  count = 0

  constructor(content: string) {
    super()
    this.addOwn(makeBoard('bar/ui_bar17.png', [65, 16], WIDTH, HEIGHT))
    const label = this.addOwn(facade.displayFactory.newRichLabel(WIDTH * TEXT_SCALE + 100, content))
    label.setScale(TEXT_SCALE)
    label.setPosition((WIDTH - label.getTextWidth()) / 2, 2)
  }
}
