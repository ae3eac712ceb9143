import { EventRankItem, type RankedPlayer } from './EventRankItem'

/** Somebody in the list of the melee. */
export class LuanDou2RankItem extends EventRankItem {
  constructor(player: RankedPlayer) {
    super('familyFightRankItem.ExportJson', player.rank)
    this.showPlayer(player)
  }
}
