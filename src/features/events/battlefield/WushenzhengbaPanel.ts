import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankWuShenItemInfo } from '../../rank/rankRecords'
import { EventRankPanel, writePlace } from './EventRankPanel'
import { godLayers, WuShenRankItem } from './WuShenRankItem'

/** The gods of war fight for three layers, each with awards of its own. */
export class WushenzhengbaPanel extends EventRankPanel<RankWuShenItemInfo> {
  constructor(controller: ScenePanelController) {
    const { rankInfo, allTemplates } = gameData
    super(controller, {
      layout: 'wushenzhengbaPanel.ExportJson',
      schedule: getText('WushenzhengbaPanel.text1'),
      news: EventNames.common_rankWushenRankUpdate,
      ask: () => facade.rankMessageSender.sendGetWuShenRank(),
      clear: () => {
        rankInfo.clearWushenRanks()
        rankInfo.initWushenTimes()
      },
      getPlayers: () => rankInfo.wushenRanks,
      getId: ({ userId }) => userId,
      makeRow: (player, index) => new WuShenRankItem(player, index),
      getOwn: () => ({ person_rank: `${writePlace(rankInfo.wushenSelfRank, 10)}${writeLayer()}` }),
      boxes: { boxIcon1: [16, '武神层 · 天'], boxIcon2: [28, '武神层 · 地'], boxIcon3: [29, '武神层 · 人'] },
      enter: () => facade.copyTester.enterCopy(allTemplates.copyTemplateList.WUSHEN_COPYID, 0),
    })
  }
}

function writeLayer() {
  const layer = godLayers[gameData.rankInfo.wushenSelfLayer]
  return layer ? `（${layer}层）` : ''
}
