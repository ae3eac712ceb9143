import { gameData } from '../../../core/roots'
import type { SeedTemplateInfo } from '../../../data/templates/SeedTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { HomeController } from '../HomeController'
import { HomeSeedBtn } from './HomeSeedBtn'
import { HomeSeedItemView } from './HomeSeedItemView'

/** What can be sown: the kinds of seeds, and the qualities of the chosen one. */
export class HomeSeedView extends QVPanel {
  private readonly items
  private selectedBtn: HomeSeedBtn | null = null

  constructor(_controller: HomeController) {
    super('homeSeedView.ExportJson', { mask: 150, closesWithMap: true, closesBeside: true })
    this.onPress({ closeBtn: this.dispose })
    this.items = new RowList(this, 'itemListView', {
      make: ([seed, quality]: readonly [SeedTemplateInfo, number]) =>
        new HomeSeedItemView(this, seed, quality),
    })
    const buttons = new RowList(this, 'btnListView', {
      make: (seed: SeedTemplateInfo) => new HomeSeedBtn(seed, button => this.btnSelect(button)),
      gap: 10,
    })
    buttons.show([...gameData.allTemplates.seedTemplateList.seedList.values()])
    const [first] = buttons.getRows()
    if (first) this.btnSelect(first)
  }

  btnSelect(button: HomeSeedBtn) {
    if (button === this.selectedBtn) return
    this.selectedBtn?.setSelect(false)
    this.selectedBtn = button
    button.setSelect(true)
    const { seed } = button
    this.items.show(
      [...seed.qualityList.keys()].map(quality => [seed, quality] as const),
      true,
    )
  }
}
