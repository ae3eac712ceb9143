import { facade } from '../../core/roots'
import { makeBoard } from '../common/board'
import { QVNode } from '../widgets/QVNode'

const MOST_WIDTH = 600
/** Over and under the text, so that half a line of the window below does not look out. */
const BORDER = 12

/** The bar of a notice to all; it hangs down from its origin. */
export class NoticeItem extends QVNode {
  constructor(content: string) {
    super()
    const label = facade.displayFactory.newRichLabel(MOST_WIDTH, content, null, 1)
    const width = label.getTextWidth()
    const height = label.getHeight() + 2 * BORDER
    const bar = this.addOwn(makeBoard('bar/ui_bar17.png', [65, 16], width + 140, height))
    bar.setAnchorPoint(0.5, 1)
    bar.y = BORDER
    this.addOwn(label).setPosition(-width / 2, -28)
  }
}
