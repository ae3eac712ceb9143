import { facade } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'

const HELP = 10090

/** A tab of the bosses: with the player's diamonds, and what one should know. */
export class BossPanel extends QVPanel {
  constructor(layoutName: string) {
    super(layoutName)
    this.put('moneyLayer', new MoneyView(3))
    this.setTexts({ helpLabel: getText('BossWorldPanel.text1') })
    this.onPress({ click_btn: this.explain })
  }

  private explain() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP))
  }
}
