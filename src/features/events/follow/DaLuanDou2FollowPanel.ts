import { gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { RankRow } from '../../../ui/common/RankRow'
import { RowList } from '../../../ui/common/RowList'
import type { Text } from '../../../ui/widgets/QVNode'
import type { LuanDou2RankInfo } from '../eventMessages'

const SHOWN_PLACES = 10

/** Shown in the melee of all against all: the scores, and the lives that each player has left. */
export class DaLuanDou2FollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.luanDou2Info
  private readonly ranks: RowList<LuanDou2RankInfo, RankRow>
  /** The number of rows in the ranking. */
  private shownRowCount = 0

  constructor() {
    super('hdDaLuanDou2FollowPanel.ExportJson')
    this.setTexts({ titleLabel: '积分排名越高奖励越多' })
    this.ranks = new RowList(this, 'rankPanel', {
      make: () =>
        new RankRow('hdDaLuanDou2FollowItemView.ExportJson', [
          'rankLabel',
          'nameLabel',
          'scoreLabel',
          'countLabel',
        ]),
      fill: (row, player, i) => row.show(i + 1, player.nick, player.score, describeLives(player)),
    })
    this.follow(this.model, EventNames.war_luanDou2_info, this.updateInfo)
    this.updateInfo()
  }

  private updateInfo() {
    const { list, selfInfo } = this.model
    this.showRanks(list.slice(0, SHOWN_PLACES))
    if (!selfInfo) return
    const { rank, nick, score, sign: lives } = selfInfo
    this.setTexts({ myRankLabel: rank, myNameLabel: nick, myScoreLabel: score, myCountLabel: `${lives}命` })
  }

  /** If the number of rows has changed, the list scrolls back to its start. */
  private showRanks(best: readonly LuanDou2RankInfo[]) {
    this.ranks.show(best, { fromStart: best.length !== this.shownRowCount })
    this.shownRowCount = best.length
  }
}

function describeLives({ sign: lives, online }: LuanDou2RankInfo): Text {
  if (lives <= 0) return ['淘汰', ColorType.red]
  if (online <= 0) return ['逃跑', ColorType.red]
  return [`${lives}命`, ColorType.white]
}
