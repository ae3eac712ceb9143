import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { KindButton } from '../KindButton'

/** A kind of alchemy, with a dot as long as there is enough of its material. */
export class HomeLianDanBtn extends KindButton {
  constructor(
    readonly materialId: number,
    readonly kind: number,
  ) {
    super('homeLianDanBtn.ExportJson')
    this.setTexts({ titleLabel: getText(`HomeLianDanBtn.type${kind}`) })
    this.reflashTip()
  }

  reflashTip() {
    this.reveal(gameData.homeInfo.canDistil(this.materialId), 'tipIcon')
  }
}
