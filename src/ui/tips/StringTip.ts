import { facade } from '../../core/roots'
import { makeTipBoard } from '../common/board'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'

/** Between the board's edge and the text, so that its corners stay free. */
const BORDER_X = 36
const BORDER_Y = 26

/** A longer text, such as the rules of an event, around the panel's origin. It gets its text once. */
export class StringTip extends QVPanel {
  override modeValue = 100
  private isFilled = false

  constructor(private readonly stringWidth = 500) {
    super()
  }

  setString(content: string) {
    if (this.isFilled) return
    this.isFilled = true
    const label = facade.displayFactory.newRichLabel(this.stringWidth, content)
    const width = this.stringWidth + 2 * BORDER_X
    const height = label.getHeight() + 2 * BORDER_Y
    const board = this.addOwn(makeTipBoard(width, height))
    board.setPosition(-width / 2, -height / 2)
    this.addOwn(label).setPosition(board.x + BORDER_X, board.y + height - BORDER_Y - 30)
    this.addCloseButton(width / 2 - 12, height / 2 - 12)
  }

  override hideFormContainer() {
    facade.tipsManager.hide()
  }

  private addCloseButton(x: number, y: number) {
    const button = this.addOwn(new QVSprite())
    button.setFrame('btn/ui_closeBtn2.png')
    button.setPosition(x, y)
    button.addListener(this, this.hideFormContainer)
  }
}
