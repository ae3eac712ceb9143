import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { RowList } from '../../../ui/common/RowList'
import { ScoreRankItem } from '../../../ui/common/ScoreRankItem'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { DaLuanDouRankInfo } from '../eventMessages'

const SHOWN_PLACES = [1, 2, 3, 4, 5]
const CAMPS = [1, 2, 3]
/** The layout name of the board with the scores of the camps. */
const CAMP_BOARD = 'teamScoreView'
/** `right` is the distance from the right edge of the window. */
const CAMP_BOARD_POSITION = { right: 671, y: 324 }

/** Shown in the melee of three camps: the best players of the player's camp, and the scores of all camps. */
export class DaLuanDouFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.daLuanDouInfo
  private readonly ranks: RowList<DaLuanDouRankInfo | undefined, ScoreRankItem>

  constructor(private readonly controller: ScenePanelController) {
    super('hdDaLuanDouFollowPanel.ExportJson')
    this.setTexts({
      titleLabel: '本方阵营前5名有丰富奖励',
      myNameLabel: gameData.selfPlayerInfo?.nick,
    })
    const { right, y } = CAMP_BOARD_POSITION
    this.find(CAMP_BOARD).setPosition(gameData.winWidth - right, y)
    for (const camp of CAMPS) this.showCamp(camp, 0, 0)
    this.ranks = new RowList(this, 'rankPanel', {
      make: () => new ScoreRankItem(),
      fill: (row, entry) => row.setData(entry),
    })
    this.follow(this.model, EventNames.war_daluandou_info, this.updateInfoView)
    this.follow(this.model, EventNames.war_daluandou_rank, this.updateRankView)
    this.updateInfoView()
    this.updateRankView()
  }

  private updateInfoView() {
    const { selfRank, selfScore, camps } = this.model
    const ownCamp = this.controller.sceneInfo.scenePlayerList.selfPlayer?.warState
    this.setTexts({ myRankLabel: selfRank, myScoreLabel: selfScore })
    for (const camp of CAMPS) {
      const state = camps.get(camp)
      if (state) this.showCamp(camp, state.players, state.score)
      this.reveal(camp === ownCamp, `${CAMP_BOARD}/ownFlag${camp}`)
    }
  }

  private updateRankView() {
    this.ranks.show(SHOWN_PLACES.map(place => this.model.rankList.get(place)))
  }

  private showCamp(camp: number, players: number, score: number) {
    this.setTexts({
      [`${CAMP_BOARD}/numberLabel${camp}`]: `${players}人`,
      [`${CAMP_BOARD}/scoreLabel${camp}`]: `${score}分`,
    })
  }
}
