import { gameData } from '../../../core/roots'
import type { SeedTemplateQualityInfo } from '../../../data/templates/SeedTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { KindButtons } from '../KindButton'
import { HomeSeedBtn } from './HomeSeedBtn'
import { HomeSeedItemView } from './HomeSeedItemView'

/** The panel for sowing: the kinds of seeds, and the qualities of the selected one. */
export class HomeSeedView extends QVPanel {
  constructor(_controller: HomeController) {
    super('homeSeedView.ExportJson', { mask: 150, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose })
    const rows = new RowList(this, 'itemListView', {
      make: (seed: SeedTemplateQualityInfo) => new HomeSeedItemView(this, seed.target, seed.quality),
    })
    const kinds = [...gameData.allTemplates.seedTemplateList.seedList.values()]
    new KindButtons(this, kinds, {
      make: kind => new HomeSeedBtn(kind),
      onSelect: button => rows.show([...button.seed.qualityList.values()], { fromStart: true }),
    })
  }
}
