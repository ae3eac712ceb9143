import { EventRankItem, type RankedPlayer } from './EventRankItem'

/** A row in the ranking of the melee (大乱斗). */
export class LuanDou2RankItem extends EventRankItem {
  constructor(player: RankedPlayer) {
    super('familyFightRankItem.ExportJson', player.rank)
    this.showPlayer(player)
  }
}
