import { gameData } from '../../../core/roots'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { makeKindButtons } from '../KindButton'
import { HomeSeedBtn } from './HomeSeedBtn'
import { HomeSeedItemView } from './HomeSeedItemView'

/** The panel for sowing: the kinds of seeds, and the qualities of the selected one. */
export class HomeSeedView extends QVPanel {
  constructor(_controller: HomeController) {
    super('homeSeedView.ExportJson', { mask: 150, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose })
    const rows = new RowList(this, 'itemListView', {
      make: ({ seed, quality }: Pick<HomeSeedBtn, 'seed'> & { quality: number }) =>
        new HomeSeedItemView(this, seed, quality),
    })
    makeKindButtons(
      this,
      [...gameData.allTemplates.seedTemplateList.seedList.values()],
      seed => new HomeSeedBtn(seed),
      ({ seed }) => {
        const qualities = [...seed.qualityList.keys()].map(quality => ({ seed, quality }))
        rows.show(qualities, { fromStart: true })
      },
    )
  }
}
