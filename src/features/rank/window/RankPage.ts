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

const FIRST_PAGE = 1
const ROW_COUNT = 20
/** If the ranking has not arrived after this many frames, the text for an empty ranking is shown. */
const EMPTY_TEXT_DELAY_FRAMES = 60
const OWN_ROW_Z_ORDER = 10

/** One ranking, with the player's own row below it. It keeps its rows when `RankInfo` clears the ranking. */
export class RankPage extends QVNode {
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (row: RankItemInfo) => this.makeRow(row),
    id: row => row.userId,
    gap: [0, 3],
    empty: 'tipsLabel',
  })
  private ranking: readonly RankItemInfo[] = []
  /** Null until the ranking has arrived. */
  private ownRow: RankListRow | null = null

  constructor(private readonly kind: RankKind) {
    super(kind.isWide ? 'rankFashionPanel.ExportJson' : 'rankRiderPanel.ExportJson')
    kind.captions.forEach((caption, i) => {
      this.setTexts({ [`title${i + 1}`]: caption })
    })
    this.setTexts({ tipsLabel: '暂无排行榜数据' })
    this.reveal(false, 'tipsLabel')
    this.afterFrames(EMPTY_TEXT_DELAY_FRAMES, this.showEmptyText)
    this.follow(gameData.rankInfo, EventNames.common_rankInfoUpdate, this.infoUpdate)
    followGrowth(this, () => {
      if (this.ownRow) this.showOwnRow()
    })
    this.requestRanking()
    if (this.isClubRanking) this.refreshOnClubChange()
  }

  private get isClubRanking() {
    return this.kind.type === RankType.club
  }

  /** The player's own row shows his club, so the ranking is requested again when he joins or leaves one. */
  private refreshOnClubChange() {
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.requestRanking)
    facade.clubMessageSender.sendRequteClubInfo()
  }

  /**
   * Shows the text for an empty ranking if the server has not answered yet. After the answer, the list shows it itself.
   */
  private showEmptyText() {
    const hasArrived = this.ownRow !== null
    if (!hasArrived) this.reveal(true, 'tipsLabel')
  }

  private requestRanking() {
    facade.rankMessageSender.sendGetRankInfo(this.kind.type, FIRST_PAGE, ROW_COUNT)
  }

  private infoUpdate(type: number) {
    if (type !== this.kind.type) return
    const rows = [...gameData.rankInfo.getRankList(type).values()]
    this.ranking = rows.sort((one, other) => one.rank - other.rank)
    this.rows.show(this.ranking, { fromStart: true })
    this.showOwnRow()
  }

  private makeRow(row: RankItemInfo) {
    if (this.isClubRanking) return new ClubListRow(this.kind, row)
    const view = new RankListRow(this.kind)
    view.showRow(row)
    view.addLookButton(row)
    return view
  }

  private showOwnRow() {
    this.drop(this.ownRow)
    this.ownRow = this.addOwn(new RankListRow(this.kind), OWN_ROW_Z_ORDER)
    const { userId, clubId } = gameData.selfPlayerInfo!
    const ownId = this.isClubRanking ? clubId : userId
    const listedRow = this.ranking.find(row => row.userId === ownId)
    const columns = this.kind.getOwnColumns()
    if (listedRow) this.ownRow.showRow(listedRow)
    else if (columns) this.ownRow.showColumns(`${ROW_COUNT}+`, columns)
    else this.ownRow.showUnranked()
  }
}
