import { facade, gameData } from '../../core/roots'
import { makeTipBoard } from '../common/board'
import { onClick } from '../common/onClick'
import { LINE_HEIGHT } from '../common/RichLabel'
import { QVPanel } from '../widgets/QVPanel'
import { QVScrollView } from '../widgets/QVScrollView'
import { QVSprite } from '../widgets/QVSprite'
import { ScrollDir } from '../widgets/ScrollDir'

// The space between the text and the edges, which keeps the decorated corners free
const BORDER_X = 36
const BORDER_Y = 26
/** The space above and below the tip if the text is too long for the window. Then the text scrolls. */
const MARGIN = 20

/**
 * A modal tip with a longer text, such as the rules of an event. It is centred on its origin. The text can only be
 * set once.
 */
export class StringTip extends QVPanel {
  override modeValue = 100
  private hasText = false

  constructor(private readonly stringWidth = 500) {
    super()
  }

  setString(content: string) {
    if (this.hasText) return
    this.hasText = true
    const label = facade.displayFactory.newRichLabel(this.stringWidth, content)
    const textHeight = label.getHeight()
    const width = this.stringWidth + 2 * BORDER_X
    const height = Math.min(textHeight + 2 * BORDER_Y, gameData.winHeight - 2 * MARGIN)
    this.addOwn(makeTipBoard(width, height)).setPosition(-width / 2, -height / 2)
    const view = this.addScrollView(height - 2 * BORDER_Y, textHeight)
    view.addContent(this.own(label))
    // The origin of the label is its first line.
    label.y = textHeight - LINE_HEIGHT
    view.jumpToTop()
    this.addCloseButton(width / 2 - 12, height / 2 - 12)
  }

  private addScrollView(height: number, contentHeight: number) {
    const view = this.addOwn(new QVScrollView())
    view.initUI({ width: this.stringWidth, height }, ScrollDir.vertical)
    view.setPosition(-this.stringWidth / 2, -height / 2)
    view.setInnerSize({ width: this.stringWidth, height: contentHeight })
    return view
  }

  /** Closes the tip after a touch outside of it or on its close button. */
  override hideFormContainer() {
    facade.tipsManager.hide()
  }

  private addCloseButton(x: number, y: number) {
    const button = this.addOwn(new QVSprite())
    button.setFrame('btn/ui_closeBtn2.png')
    button.setPosition(x, y)
    onClick(button, this.hideFormContainer, this)
  }
}
