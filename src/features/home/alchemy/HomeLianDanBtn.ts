import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { KindButton } from '../KindButton'

/** A kind of alchemy, with a dot as long as there is enough of its material. */
export class HomeLianDanBtn extends KindButton {
  constructor(
    readonly kind: number,
    readonly materialId: number,
    select: (button: HomeLianDanBtn) => unknown,
  ) {
    super('homeLianDanBtn.ExportJson', () => select(this))
    this.setTexts({ titleLabel: getText(`HomeLianDanBtn.type${kind}`) })
  }

  reflashTip() {
    this.reveal(gameData.homeInfo.canDistil(this.materialId), 'tipIcon')
  }
}
