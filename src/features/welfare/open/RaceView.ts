import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { showPodium, type Winner } from '../../../ui/common/showFigure'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { RankItemInfo } from '../../rank/rankRecords'

const SHOWN_RANKS = [1, 2, 3]

/** The layout names of the three leaders' widgets. "#" stands for the rank. */
const PODIUM_WIDGETS = {
  name: 'playerName#',
  value: 'fightValue#',
  figure: 'playerLayer#',
  marks: ['fightImg#'],
}

/** The base of the races in a server's first days. Shows the three leaders, the time left and the rewards. */
export abstract class RaceView extends QVNode {
  private readonly leaders: (Winner | undefined)[] = []

  /** `rankType` is one of `RankType`. */
  constructor(private readonly rankType: number) {
    super('openRankView.ExportJson')
    this.showPicture('bg', 'outPic/ui_fightPlaceBg1.png')
    this.showPicture('barBg', 'outPic/commonBarBg.png')
    this.setTexts({ content1: getText('OpenPanel.text1') })
    this.showLeaders()
    this.follow(gameData.rankInfo, EventNames.common_rankInfoUpdate, this.setRankInfo)
    const firstPage = 1
    facade.rankMessageSender.sendGetRankInfo(rankType, firstPage, SHOWN_RANKS.length)
  }

  /** The name and the score to show for one of the three leaders. */
  protected abstract describeLeader(row: RankItemInfo): Omit<Winner, 'player'>

  /** Shows the leaders of a new ranking. If it lacks one of the first three ranks, the previous leader stays there. */
  setRankInfo(rankType: number) {
    if (rankType !== this.rankType) return
    const ranking = gameData.rankInfo.getRankList(rankType)
    for (const rank of SHOWN_RANKS) {
      const row = ranking.get(rank)
      if (row) this.leaders[rank - 1] = { ...this.describeLeader(row), player: row.playerInfo }
    }
    this.showLeaders()
  }

  private showLeaders() {
    showPodium(this, this.leaders, PODIUM_WIDGETS, { x: -6, y: 20, zOrder: 3 })
  }
}
