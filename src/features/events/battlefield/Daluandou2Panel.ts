import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { RankLuanDou2ItemInfo } from '../../rank/rankRecords'
import { EventRankPanel, formatPlace } from './EventRankPanel'
import { LuanDou2RankItem } from './LuanDou2RankItem'

const LISTED_PLACES = 10

/** The page of the melee of all against all (大乱斗). */
export class Daluandou2Panel extends EventRankPanel<RankLuanDou2ItemInfo> {
  constructor(controller: ScenePanelController) {
    const { rankInfo, allTemplates } = gameData
    super(controller, {
      layout: 'daluandou2Panel.ExportJson',
      schedule: '每天22:30开启大乱斗',
      updateEvent: EventNames.common_rankLuanDou2RankUpdate,
      requestRanks: () => facade.rankMessageSender.sendGetLuanDou2Rank(),
      clearRanks: () => {
        rankInfo.clearLuanDou2Ranks()
        rankInfo.initLuanDou2Times()
      },
      getPlayers: () => rankInfo.luanDou2Ranks,
      getId: ({ rank }) => rank,
      makeRow: player => new LuanDou2RankItem(player),
      getOwnTexts: () => ({
        person_rank: formatPlace(rankInfo.luanDou2SelfRank, LISTED_PLACES),
        jifenLabel: `${rankInfo.luanDou2SelfScore}分`,
      }),
      boxes: [{ name: 'boxIcon', awardType: RankAwardType.melee, title: '排名奖励' }],
      enter: () => facade.copyTester.enterCopy(allTemplates.copyTemplateList.LUANDOU2_COPYID, 0),
    })
  }
}
