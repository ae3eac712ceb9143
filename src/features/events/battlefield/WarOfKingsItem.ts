import type { RankWarOfKingsItemInfo } from '../../rank/rankRecords'
import { EventRankItem } from './EventRankItem'

/** Somebody in the list of kings, with how often he has won in a row. */
export class WarOfKingsItem extends EventRankItem {
  constructor(player: RankWarOfKingsItemInfo) {
    super('warOfKingsItem.ExportJson', player.rank)
    this.showPlayer(player)
    this.setTexts({ lainZhanLabel: player.lianZhan })
  }
}
