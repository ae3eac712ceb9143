import { gameData } from '../../../core/roots'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { listKinds } from '../KindButton'
import { HomeSeedBtn } from './HomeSeedBtn'
import { HomeSeedItemView } from './HomeSeedItemView'

/** What can be sown: the kinds of seeds, and the qualities of the chosen one. */
export class HomeSeedView extends QVPanel {
  constructor(_controller: HomeController) {
    super('homeSeedView.ExportJson', { mask: 150, closesWithMap: true })
    this.onPress({ closeBtn: this.dispose })
    const rows = new RowList(this, 'itemListView', {
      make: ({ seed, quality }: Pick<HomeSeedBtn, 'seed'> & { quality: number }) =>
        new HomeSeedItemView(this, seed, quality),
    })
    listKinds(
      this,
      [...gameData.allTemplates.seedTemplateList.seedList.values()],
      seed => new HomeSeedBtn(seed),
      ({ seed }) => {
        const qualities = [...seed.qualityList.keys()].map(quality => ({ seed, quality }))
        rows.show(qualities, true)
      },
    )
  }
}
