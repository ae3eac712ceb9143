import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { canPay } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const PRICE = 500
const MOST_LETTERS = 15
const FONT_SIZE = 20
/** A Chinese character is as wide as two others. */
const [LEAST_WIDTH, MOST_WIDTH] = [4, 10]

interface Opener {
  hideRenameView(): void
}

/** Gives the own role another name. */
export class RenameView extends QVPanel {
  private readonly input: InputLabelController

  constructor(private readonly controller: Opener) {
    super('reNamePanel.ExportJson', { mask: 100 })
    const place = this.find('nameLabel')
    const hint = getText('renameView.text1')
    this.input = this.own(
      new InputLabelController(place, { width: 328, height: 40 }, this, MOST_LETTERS, FONT_SIZE, hint),
    )
    this.onPress({ btn1: this.rename, btn2: () => this.controller.hideRenameView() })
  }

  private rename() {
    const name = this.input.getString()
    const filters = gameData.wordFiltersInfo
    const width = filters?.getStringLen(name) ?? 0
    const { quickTip } = facade.tipsManager
    if (width < LEAST_WIDTH || width > MOST_WIDTH) quickTip.show(getText('start.loginTips3'))
    else if (!canPay({ price: PRICE })) return
    else if (!filters?.checkName(name)) quickTip.show(getText('start.loginTips8'))
    else {
      facade.selfDataMessageSender.sendRename(name)
      this.controller.hideRenameView()
    }
  }
}
