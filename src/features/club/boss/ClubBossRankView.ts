import { gameData } from '../../../core/roots'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ClubController } from '../window/ClubController'
import { ClubBossRankItem } from './ClubBossRankItem'

/** Type of the club bosses' ranking in the reward table. */
const RANKING_TYPE = 17

/** The rewards for the players who did the most damage to the club's bosses. */
export class ClubBossRankView extends QVPanel {
  constructor(controller: ClubController) {
    super('clubBossRankView.ExportJson', { mask: 150, closesOnTouchOutside: true })
    this.setTexts({ titleLabel: '排名奖励' })
    this.onPress({ closeBtn: () => controller.hideClubBossRankView() })
    // The place is the index among all rows, although some are not shown.
    const places = (gameData.allTemplates.rankAwardTemplateList.getTypeList(RANKING_TYPE) ?? []).map(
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
