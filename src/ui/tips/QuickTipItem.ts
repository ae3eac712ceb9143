import { facade } from '../../core/roots'
import { makeBoard } from '../common/board'
import { LINE_HEIGHT } from '../common/RichLabel'
import { QVNode } from '../widgets/QVNode'

const WIDTH = 340
const HEIGHT = 37
const TEXT_SCALE = 1.2
/** What a bar keeps free on both sides of a long text. */
const BORDER = 80

/** The bar of one quick tip. A long text makes it grow to the left, where the window has room, and then upwards. */
export class QuickTipItem extends QVNode {
  /** Frames that it has lived. */
  count = 0

  constructor(
    content: string,
    readonly isKept: boolean,
  ) {
    super()
    const label = facade.displayFactory.newRichLabel(WIDTH * TEXT_SCALE + 100, content)
    label.setScale(TEXT_SCALE)
    const textWidth = label.getTextWidth() * TEXT_SCALE
    const width = Math.max(WIDTH, textWidth + BORDER)
    const rise = (label.getHeight() - LINE_HEIGHT) * TEXT_SCALE
    this.setContentSize(WIDTH, HEIGHT + rise)
    this.addOwn(makeBoard('bar/ui_bar17.png', [65, 16], width, this.height)).x = WIDTH - width
    this.addOwn(label).setPosition(WIDTH - (width + textWidth) / 2, 2 + rise)
  }
}
