import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankWarOfKingsItemInfo } from '../../rank/rankRecords'
import { EventRankPanel, formatPlace } from './EventRankPanel'
import { WarOfKingsItem } from './WarOfKingsItem'

const LISTED_PLACES = 100

/** The page of the war of kings (王者之战), whose matches are one against one. */
export class WarOfKingsPanel extends EventRankPanel<RankWarOfKingsItemInfo> {
  constructor(controller: ScenePanelController) {
    const { rankInfo } = gameData
    super(controller, {
      layout: 'warOfKingsPanel.ExportJson',
      schedule: '每天21:30开启王者之战',
      updateEvent: EventNames.common_rankWarOfKingsRankUpdate,
      requestRanks: () => facade.rankMessageSender.sendGetWarOfKingsRank(),
      clearRanks: () => rankInfo.clearWarOfKingsRanks(),
      getPlayers: () => rankInfo.warOfKingsRanks,
      getId: ({ rank }) => rank,
      makeRow: player => new WarOfKingsItem(player),
      getOwnTexts: () => ({
        person_rank: formatPlace(rankInfo.warOfKingsSelfRank, LISTED_PLACES),
        jifenLabel: rankInfo.warOfKingsSelfScore,
      }),
      boxes: [{ name: 'boxIcon', awardType: RankAwardType.warOfKings, title: '排名奖励' }],
      enter: () => controller.showWarOfKingsMatchPanel(),
    })
  }
}
