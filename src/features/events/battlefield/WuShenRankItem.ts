import type { RankWuShenItemInfo } from '../../rank/rankRecords'
import { EventRankItem } from './EventRankItem'

/** By their numbers; below them lies the trial. */
export const godLayers: Readonly<Record<number, string>> = { 4: '天', 3: '地', 2: '人' }

/** Somebody in the list of the gods of war: each layer has places of its own. */
export class WuShenRankItem extends EventRankItem {
  constructor(player: RankWuShenItemInfo, index: number) {
    super('wushenRankItem.ExportJson', player.rank, index + 1)
    this.showPlayer(player)
    this.setTexts({ wushenType: godLayers[player.layer] })
  }
}
