import { facade } from '../../core/roots'
import { makeBoard } from '../common/board'
import { QVNode } from '../widgets/QVNode'

const MOST_WIDTH = 600

/** The bar of a notice to all; it hangs down from its origin. */
export class NoticeItem extends QVNode {
  constructor(content: string) {
    super()
    const label = facade.displayFactory.newRichLabel(MOST_WIDTH, content, null, 1)
    const width = label.getTextWidth()
    const bar = this.addOwn(makeBoard('bar/ui_bar17.png', [65, 16], width + 140, label.getHeight()))
    bar.setAnchorPoint(0.5, 1)
    this.addOwn(label).setPosition(-width / 2, -28)
  }
}
