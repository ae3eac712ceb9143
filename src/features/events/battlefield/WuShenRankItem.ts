import type { RankWuShenItemInfo } from '../../rank/rankRecords'
import { EventRankItem } from './EventRankItem'

/** The layers of the war of gods by number. Layer 1, the trial, has no ranking. */
export const shortLayerNames: Readonly<Record<number, string>> = { 4: '天', 3: '地', 2: '人' }

/** A row in the ranking of the war of gods. Places are counted anew in each layer. */
export class WuShenRankItem extends EventRankItem {
  constructor(player: RankWuShenItemInfo, index: number) {
    super('wushenRankItem.ExportJson', player.rank, index + 1)
    this.showPlayer(player)
    this.setTexts({ wushenType: shortLayerNames[player.layer] })
  }
}
