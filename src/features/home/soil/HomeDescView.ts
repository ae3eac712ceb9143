import { facade } from '../../../core/roots'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'

const RULES_TEXT_ID = 10100

/** The rules of the garden. */
export class HomeDescView extends QVPanel {
  constructor(_controller: HomeController) {
    super('homeDescView.ExportJson', { mask: 150, closesWithMap: true })
    this.showPicture('bgImg', 'outPic/homeDescBg.png')
    this.setTexts({ descLabel: facade.descriptTable.getDescript(RULES_TEXT_ID) })
    this.onPress({ closeBtn: this.dispose })
  }
}
