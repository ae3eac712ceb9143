import { facade } from '../../../core/roots'
import { getNameRefusalKey, WRONG_LENGTH_KEY } from '../../../data/getNameRefusalKey'
import { getText } from '../../../data/getText'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { canPay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { RENAME_PRICE } from '../SelfDataMessageSender'

const MAX_LETTERS = 15
const FONT_SIZE = 20

interface RenameCloser {
  hideRenameView(): void
}

/** The dialog in which the player renames his role. */
export class RenameView extends QVPanel {
  override readonly isQuestion = true
  private readonly input: InputLabelController

  constructor(private readonly controller: RenameCloser) {
    super('reNamePanel.ExportJson', { mask: 100, closesWithMap: true })
    const place = this.find('nameLabel')
    const hint = getText('renameView.text1')
    this.input = this.own(
      new InputLabelController(place, { width: 328, height: 40 }, this, MAX_LETTERS, FONT_SIZE, hint),
    )
    this.onPress({ btn1: this.rename, btn2: () => this.controller.hideRenameView() })
  }

  private rename() {
    // Phone keyboards add a space after a word.
    const name = this.input.getString().trim()
    const refusal = getNameRefusalKey(name)
    // The price is checked before forbidden words, so that a player who cannot pay is not asked for another name first.
    const hasRightLength = refusal !== WRONG_LENGTH_KEY
    if (hasRightLength && !canPay({ price: RENAME_PRICE })) return
    if (refusal) {
      facade.tipsManager.quickTip.show(getText(refusal))
      return
    }
    const send = () => facade.selfDataMessageSender.sendRename(name)
    sendOnce(this, { requestId: 'name', send })
    this.controller.hideRenameView()
  }
}
