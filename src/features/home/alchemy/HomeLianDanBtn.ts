import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { KindButton } from '../KindButton'

/** The button for a kind of alchemy, with a red dot while there is enough material for it. */
export class HomeLianDanBtn extends KindButton {
  constructor(
    readonly materialId: number,
    readonly kind: number,
  ) {
    super('homeLianDanBtn.ExportJson')
    this.setTexts({ titleLabel: getText(`HomeLianDanBtn.type${kind}`) })
    this.reflashTip()
  }

  /** Updates the red dot. */
  reflashTip() {
    this.reveal(gameData.homeInfo.hasEnoughForAlchemy(this.materialId), 'tipIcon')
  }
}
