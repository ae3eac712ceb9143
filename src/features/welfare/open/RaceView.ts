import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { showPodium, type Winner } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { RankItemInfo } from '../../rank/rankRecords'

const SHOWN_RANKS = [1, 2, 3]

/** A race: its three leaders, the time left and the awards. */
export abstract class RaceView extends QVNode {
  private readonly winners: (Winner | undefined)[] = []

  /** The rank type is one of `RankType`. */
  constructor(private readonly rankType: number) {
    super('openRankView.ExportJson')
    this.showPicture('bg', 'outPic/ui_fightPlaceBg1.png')
    this.showPicture('barBg', 'outPic/commonBarBg.png')
    this.setTexts({ content1: getText('OpenPanel.text1') })
    this.showWinners()
    this.follow(gameData.rankInfo, EventNames.common_rankInfoUpdate, this.setRankInfo)
    facade.rankMessageSender.sendGetRankInfo(rankType, 1, SHOWN_RANKS.length)
  }

  protected abstract toWinner(row: RankItemInfo): Omit<Winner, 'player'>

  /** A rank that is missing from the ranking keeps the player who is shown there. */
  setRankInfo(rankType: number) {
    if (rankType !== this.rankType) return
    const ranking = gameData.rankInfo.getRankList(rankType)
    for (const rank of SHOWN_RANKS) {
      const row = ranking.get(rank)
      if (row) this.winners[rank - 1] = { ...this.toWinner(row), player: row.playerInfo }
    }
    this.showWinners()
  }

  private showWinners() {
    const names = { name: 'playerName#', value: 'fightValue#', figure: 'playerLayer#', marks: ['fightImg#'] }
    showPodium(this, this.winners, names, { x: -6, y: 20, zOrder: 3 })
  }
}
