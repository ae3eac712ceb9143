import type { SeedTemplateInfo } from '../../../data/templates/SeedTemplateList'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { KindButton } from '../KindButton'

/** The button for a kind of seed. */
export class HomeSeedBtn extends KindButton {
  constructor(readonly seed: SeedTemplateInfo) {
    super('homeSeedBtn.ExportJson')
    this.find('iconImg', QVSprite).setFrame(`icon/ui_seedIcon_${seed.type}.png`)
    this.setTexts({ titleLabel: seed.name })
  }
}
