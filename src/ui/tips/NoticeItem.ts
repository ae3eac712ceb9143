import { facade } from '../../core/roots'
import { makeBoard } from '../common/board'
import { QVNode } from '../widgets/QVNode'

const MAX_TEXT_WIDTH = 600
/** The space above and below the text. It is large enough that no half line of a panel behind it stays visible. */
const BORDER = 12

/** A notice to all players, on a bar that extends downwards from the origin. */
export class NoticeItem extends QVNode {
  constructor(content: string) {
    super()
    const label = facade.displayFactory.newRichLabel(MAX_TEXT_WIDTH, content, null, 1)
    const width = label.getTextWidth()
    const height = label.getHeight() + 2 * BORDER
    const bar = this.addOwn(makeBoard('bar/ui_bar17.png', width + 140, height))
    bar.setAnchorPoint(0.5, 1)
    bar.y = BORDER
    this.addOwn(label).setPosition(-width / 2, -28)
  }
}
