import { facade } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { MoneyBar, MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const HELP_TEXT_ID = 10090

/** The base of the boss tabs: shows the player's diamonds and a help button. */
export class BossPanel extends QVPanel {
  constructor(layoutName: string) {
    super(layoutName)
    this.put('moneyLayer', new MoneyView(MoneyBar.onlyDiamonds))
    this.setTexts({ helpLabel: getText('BossWorldPanel.text1') })
    this.onPress({ click_btn: this.showHelp })
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }
}
