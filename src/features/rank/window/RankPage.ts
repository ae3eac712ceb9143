import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { followGrowth } from '../../../ui/common/followGrowth'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { RankType } from '../rankings'
import type { RankItemInfo } from '../rankRecords'
import { ClubListRow } from './ClubListRow'
import { RankListRow } from './RankListRow'
import type { RankKind } from './rankKinds'

const ROWS = 20
/** Frames to wait for the ranking before the text for an empty one shows. */
const EMPTY_TEXT_DELAY = 60
const OWN_ROW_ORDER = 10

/** One ranking, with the player's own place below it. It keeps its rows when `RankInfo` clears the ranking. */
export class RankPage extends QVNode {
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (row: RankItemInfo) => this.makeRow(row),
    id: row => row.userId,
    gap: [0, 3],
    empty: 'tipsLabel',
  })
  private ranking: readonly RankItemInfo[] = []
  private ownRow: RankListRow | null = null

  constructor(private readonly kind: RankKind) {
    super(kind.isWide ? 'rankFashionPanel.ExportJson' : 'rankRiderPanel.ExportJson')
    this.setTexts(Object.fromEntries(kind.captions.map((caption, i) => [`title${i + 1}`, caption])))
    this.setTexts({ tipsLabel: '暂无排行榜数据' })
    this.reveal(false, 'tipsLabel')
    this.afterFrames(EMPTY_TEXT_DELAY, () => {
      // With the reply, `ownRow` was added and the list has decided about the text.
      if (!this.ownRow) this.reveal(true, 'tipsLabel')
    })
    this.follow(gameData.rankInfo, EventNames.common_rankInfoUpdate, this.infoUpdate)
    followGrowth(this, () => {
      if (this.ownRow) this.showOwn()
    })
    this.requestRanking()
    if (kind.type !== RankType.club) return
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.requestRanking)
    facade.clubMessageSender.sendRequteClubInfo()
  }

  private requestRanking() {
    facade.rankMessageSender.sendGetRankInfo(this.kind.type, 1, ROWS)
  }

  private infoUpdate(type: number) {
    if (type !== this.kind.type) return
    this.ranking = [...gameData.rankInfo.getRankList(type).values()].sort(
      (one, other) => one.rank - other.rank,
    )
    this.rows.show(this.ranking, { fromStart: true })
    this.showOwn()
  }

  private makeRow(row: RankItemInfo) {
    if (this.kind.type === RankType.club) return new ClubListRow(this.kind, row)
    const view = new RankListRow(this.kind)
    view.showRow(row)
    view.addLookButton(row)
    return view
  }

  private showOwn() {
    this.drop(this.ownRow)
    this.ownRow = this.addOwn(new RankListRow(this.kind), OWN_ROW_ORDER)
    const { userId, clubId } = gameData.selfPlayerInfo!
    const ownId = this.kind.type === RankType.club ? clubId : userId
    const listed = this.ranking.find(row => row.userId === ownId)
    const columns = this.kind.getOwnColumns()
    if (listed) this.ownRow.showRow(listed)
    else if (columns) this.ownRow.showColumns(`${ROWS}+`, columns)
    else this.ownRow.showNothing()
  }
}
