import { gameData } from '../../../core/roots'
import { type RankAwardTemplateInfo, RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ClubController } from '../window/ClubController'
import { ClubBossRankItem } from './ClubBossRankItem'

/** The rewards for the players who did the most damage to the club's bosses. */
export class ClubBossRankView extends QVPanel {
  constructor(controller: ClubController) {
    super('clubBossRankView.ExportJson', { mask: 150, closesOnTouchOutside: true })
    this.setTexts({ titleLabel: '排名奖励' })
    this.onPress({ closeBtn: () => controller.hideClubBossRankView() })
    const awards = gameData.allTemplates.rankAwardTemplateList.getTypeList(RankAwardType.clubBoss) ?? []
    const rows = new RowList(this, 'listView', {
      // The row needs the index among all rewards, including those that are not shown.
      make: (award: RankAwardTemplateInfo) => new ClubBossRankItem(awards.indexOf(award), award),
      gap: 4,
    })
    rows.show(awards.filter(({ stage }) => stage <= 0))
  }
}
