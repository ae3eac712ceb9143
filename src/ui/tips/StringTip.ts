import { facade } from '../../core/roots'
import { makeTipBoard } from '../common/board'
import { QVPanel } from '../widgets/QVPanel'
import { QVSprite } from '../widgets/QVSprite'
import { TouchPhase } from '../widgets/TouchPhase'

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
    const height = label.getHeight()
    const [left, bottom] = [-(this.stringWidth + 40) / 2, -(height + 26) / 2]
    this.addOwn(makeTipBoard(this.stringWidth + 40, height + 26)).setPosition(left, bottom)
    this.addOwn(label).setPosition(left + 20, bottom + height - 15)
    this.addCloseButton(left + this.stringWidth + 16, bottom + height - 1)
  }

  override hideFormContainer() {
    facade.tipsManager.hide()
  }

  private addCloseButton(x: number, y: number) {
    const button = this.addOwn(new QVSprite())
    button.setFrame('btn/ui_closeBtn2.png')
    button.setPosition(x, y)
    button.addListener(this, (_button: QVSprite, phase: TouchPhase) => {
      if (phase === TouchPhase.ended) facade.tipsManager.hide()
    })
  }
}
