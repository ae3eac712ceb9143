import { getText } from '../../../data/getText'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { RecoveryMoney } from '../recovery'
import { WelfareResGetBackItemView } from './WelfareResGetBackItemView'

const COLUMN_WIDTH = 350

/** Lets the player recover the rewards that he missed on the day before (资源找回), for copper or for diamonds. */
export class WelfareResGetBackView extends QVPanel {
  constructor() {
    super('welfareResGetBackView.ExportJson')
    this.showPicture('titileBg', 'outPic/ui_welfareGetBackTitleBg.png')
    this.setTexts({ tipsLabel: getText('WelfareResGetBackView.text1') })
    this.put('itemView', new WelfareResGetBackItemView(RecoveryMoney.copper))
    const rightColumn = this.put('itemView', new WelfareResGetBackItemView(RecoveryMoney.diamonds))
    rightColumn.x = COLUMN_WIDTH
  }
}
