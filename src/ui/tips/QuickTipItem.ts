import { facade } from '../../core/roots'
import { makeBoard } from '../common/board'
import { LINE_HEIGHT } from '../common/RichLabel'
import { QVNode } from '../widgets/QVNode'

const WIDTH = 340
const HEIGHT = 37
const TEXT_SCALE = 1.2
/** The space beside a long text, on both sides together. */
const BORDER = 80

/** A quick tip on its bar. For a long text the bar grows to the left, and then upwards with each further line. */
export class QuickTipItem extends QVNode {
  /** The number of frames since the tip appeared. */
  count = 0

  constructor(
    content: string,
    readonly isInChat: boolean,
  ) {
    super()
    const label = facade.displayFactory.newRichLabel(WIDTH * TEXT_SCALE + 100, content)
    label.setScale(TEXT_SCALE)
    const textWidth = label.getTextWidth() * TEXT_SCALE
    const width = Math.max(WIDTH, textWidth + BORDER)
    const extraHeight = (label.getHeight() - LINE_HEIGHT) * TEXT_SCALE
    this.setContentSize(WIDTH, HEIGHT + extraHeight)
    this.addOwn(makeBoard('bar/ui_bar17.png', width, this.height)).x = WIDTH - width
    this.addOwn(label).setPosition(WIDTH - (width + textWidth) / 2, 2 + extraHeight)
  }
}
