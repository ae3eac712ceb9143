import { getText } from '../../../data/getText'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { RecoveryMoney } from '../recovery'
import { WelfareResGetBackItemView } from './WelfareResGetBackItemView'

const PITCH = 350

/** What the player has missed on the day before, to be had back in one of two ways. */
export class WelfareResGetBackView extends QVPanel {
  constructor() {
    super('welfareResGetBackView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareGetBackTitleBg.png')
    this.setTexts({ tipsLabel: getText('WelfareResGetBackView.text1') })
    for (const [i, money] of [RecoveryMoney.copper, RecoveryMoney.diamonds].entries()) {
      this.put('itemView', new WelfareResGetBackItemView(money)).x = i * PITCH
    }
  }
}
