import { EventRankItem, type RankedPlayer } from './EventRankItem'

/** A row in the ranking of the melee. */
export class LuanDou2RankItem extends EventRankItem {
  constructor(player: RankedPlayer) {
    super('familyFightRankItem.ExportJson', player.rank)
    this.showPlayer(player)
  }
}
