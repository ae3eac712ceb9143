import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ClubController } from './ClubController'
import { ClubRequteItem } from './ClubRequteItem'

/** If the first page has not arrived after this many frames, the player reads that the list is loading. */
const LOADING_TEXT_DELAY = 60

/** The page for players without a club. They can apply to a club in the list, or create their own. */
export class ClubRequtePanel extends QVPanel {
  private currentPage = 1
  private totalPage = 0
  private readonly rows = new RowList(this, 'listLayer', {
    make: () => new ClubRequteItem(),
    fill: (row, rank: number) => row.setData(gameData.clubItemList.clubList.get(rank), rank),
    gap: 4,
  })
  /** Runs until the first page has arrived, or for `LOADING_TEXT_DELAY`. */
  private readonly loadingTextTimer = this.afterFrames(LOADING_TEXT_DELAY, () => this.showLoadingTexts(true))

  constructor(controller: ClubController) {
    super('clubRequteView.ExportJson')
    this.setTexts({
      delLabel: getText('ClubRequtePanel.text1'),
      joinBtn__1: getText('ClubRequtePanel.text2'),
      createBtn__1: getText('ClubRequtePanel.text3'),
    })
    this.showLoadingTexts(false)
    this.updateJoinButton()
    this.onPress({
      leftBtn: () => this.turnTo(this.currentPage - 1),
      rightBtn: () => this.turnTo(this.currentPage + 1),
      joinBtn__1: () => facade.clubMessageSender.sendClubAutoJoin(),
      createBtn__1: () => controller.showCreationView(),
    })
    const { clubInfo, clubItemList, selfPlayerInfo } = gameData
    this.follow(selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.updateJoinButton)
    this.follow(clubItemList, EventNames.club_list_update, this.setClubListInfo)
    this.follow(clubInfo, EventNames.club_RequteInfo, () => this.setClubListInfo())
    this.requestPage(1)
    facade.clubMessageSender.sendRequteClubInfo()
  }

  private showLoadingTexts(isShown: boolean) {
    this.reveal(isShown, 'tipsLabel1', 'tipsLabel2')
  }

  /** From a certain level on, the player can let the server choose a club. */
  private updateJoinButton() {
    const { clubInfo, selfPlayerInfo } = gameData
    this.reveal(selfPlayerInfo!.level >= clubInfo.autoJoinLevel, 'joinBtn__1')
  }

  /** Shows the page that ends with `lastRank`, or the first one. */
  private setClubListInfo(lastRank?: number) {
    const { pageCount: clubsPerPage, totalClubCount } = gameData.clubItemList
    this.drop(this.loadingTextTimer)
    this.showLoadingTexts(false)
    this.currentPage = lastRank ? Math.ceil(lastRank / clubsPerPage) : 1
    this.totalPage = Math.ceil(totalClubCount / clubsPerPage)
    this.setTexts({ progressLabel: `${this.currentPage}/${this.totalPage}` })
    const firstIndex = (this.currentPage - 1) * clubsPerPage
    const clubsOnPage = Math.min(clubsPerPage, totalClubCount - firstIndex)
    this.rows.show(Array.from({ length: clubsOnPage }, (_, i) => firstIndex + i + 1))
  }

  private turnTo(page: number) {
    if (page >= 1 && page <= this.totalPage) this.requestPage(page)
  }

  private requestPage(page: number) {
    facade.clubMessageSender.sendClubList(page, gameData.clubItemList.pageCount)
  }
}
