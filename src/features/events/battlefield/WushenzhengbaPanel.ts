import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankWuShenItemInfo } from '../../rank/rankRecords'
import { EventRankPanel, formatPlace } from './EventRankPanel'
import { shortLayerNames, WuShenRankItem } from './WuShenRankItem'

const LISTED_PLACES = 10

/** The page of the war of gods (武神争霸). Each of the three layers above the trial has its own awards. */
export class WushenzhengbaPanel extends EventRankPanel<RankWuShenItemInfo> {
  constructor(controller: ScenePanelController) {
    const { rankInfo, allTemplates } = gameData
    super(controller, {
      layout: 'wushenzhengbaPanel.ExportJson',
      schedule: getText('WushenzhengbaPanel.text1'),
      updateEvent: EventNames.common_rankWushenRankUpdate,
      requestRanks: () => facade.rankMessageSender.sendGetWuShenRank(),
      clearRanks: () => {
        rankInfo.clearWushenRanks()
        rankInfo.initWushenTimes()
      },
      getPlayers: () => rankInfo.wushenRanks,
      getId: ({ userId }) => userId,
      makeRow: (player, index) => new WuShenRankItem(player, index),
      getOwnTexts: () => {
        const place = formatPlace(rankInfo.wushenSelfRank, LISTED_PLACES)
        return { person_rank: `${place}${formatOwnLayer()}` }
      },
      boxes: [
        { name: 'boxIcon1', awardType: RankAwardType.warGodsTopLayer, title: '武神层 · 天' },
        { name: 'boxIcon2', awardType: RankAwardType.warGodsMiddleLayer, title: '武神层 · 地' },
        { name: 'boxIcon3', awardType: RankAwardType.warGodsBottomLayer, title: '武神层 · 人' },
      ],
      enter: () => facade.copyTester.enterCopy(allTemplates.copyTemplateList.WUSHEN_COPYID, 0),
    })
  }
}

function formatOwnLayer() {
  const layer = shortLayerNames[gameData.rankInfo.wushenSelfLayer]
  return layer ? `（${layer}层）` : ''
}
