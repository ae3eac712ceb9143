import type { RankWarOfKingsItemInfo } from '../../rank/rankRecords'
import { EventRankItem } from './EventRankItem'

/** A row in the ranking of the war of kings, with the player's winning streak. */
export class WarOfKingsItem extends EventRankItem {
  constructor(player: RankWarOfKingsItemInfo) {
    super('warOfKingsItem.ExportJson', player.rank)
    this.showPlayer(player)
    this.setTexts({ lainZhanLabel: player.lianZhan })
  }
}
