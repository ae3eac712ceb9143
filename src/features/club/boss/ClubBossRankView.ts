import { gameData } from '../../../core/roots'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ClubController } from '../window/ClubController'
import { ClubBossRankItem } from './ClubBossRankItem'

/** Of the awards. */
const RANKING = 17

/** What the club's bosses leave to those who hurt them most. */
export class ClubBossRankView extends QVPanel {
  constructor(controller: ClubController) {
    super('clubBossRankView.ExportJson', { mask: 150, closesBeside: true })
    this.setTexts({ titleLabel: '排名奖励' })
    this.onPress({ closeBtn: () => controller.hideClubBossRankView() })
    // A row keeps its place among all of them, also where some are not shown.
    const places = (gameData.allTemplates.rankAwardTemplateList.getTypeList(RANKING) ?? []).map(
      (row, place) => ({
        row,
        place,
      }),
    )
    new RowList(this, 'listView', {
      make: ({ row, place }: (typeof places)[number]) => new ClubBossRankItem(place, row),
      gap: 4,
    }).show(places.filter(({ row }) => row.stage <= 0))
  }
}
