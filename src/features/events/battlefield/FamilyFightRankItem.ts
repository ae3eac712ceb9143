import type { RankJiazuWarItemInfo } from '../../rank/rankRecords'
import { EventRankItem } from './EventRankItem'

/** A row in the ranking of the club war. */
export class FamilyFightRankItem extends EventRankItem {
  constructor({ rank, clubName, playerNum, fight, score }: RankJiazuWarItemInfo) {
    super('familyFightRankItem.ExportJson', rank)
    this.setTexts({
      name_label: clubName,
      personNum_label: playerNum,
      fight_label: fight,
      totale_score_label: score,
    })
  }
}
