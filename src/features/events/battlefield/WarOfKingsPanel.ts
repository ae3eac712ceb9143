import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankWarOfKingsItemInfo } from '../../rank/rankRecords'
import { EventRankPanel, writePlace } from './EventRankPanel'
import { WarOfKingsItem } from './WarOfKingsItem'

/** Kings fight one against one. */
export class WarOfKingsPanel extends EventRankPanel<RankWarOfKingsItemInfo> {
  constructor(controller: ScenePanelController) {
    const { rankInfo } = gameData
    super(controller, {
      layout: 'warOfKingsPanel.ExportJson',
      schedule: '每天21:30开启王者之战',
      news: EventNames.common_rankWarOfKingsRankUpdate,
      ask: () => facade.rankMessageSender.sendGetWarOfKingsRank(),
      clear: () => rankInfo.clearWarOfKingsRanks(),
      getPlayers: () => rankInfo.warOfKingsRanks,
      getId: ({ rank }) => rank,
      makeRow: player => new WarOfKingsItem(player),
      getOwn: () => ({
        person_rank: writePlace(rankInfo.warOfKingsSelfRank, 100),
        jifenLabel: rankInfo.warOfKingsSelfScore,
      }),
      boxes: { boxIcon: [25, '排名奖励'] },
      enter: () => controller.showWarOfKingsMatchPanel(),
    })
  }
}
