import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ClubController } from './ClubController'
import { ClubRequteItem } from './ClubRequteItem'

const PLACES = [1, 2, 3, 4, 5, 6]
/** Frames to wait for the first page before the player reads that the list is loading. */
const LOADING_TEXT_DELAY = 60

/** The page for players without a club: they can join one from the list, or create their own. */
export class ClubRequtePanel extends QVPanel {
  private currentPage = 1
  private totalPage = 0
  private readonly rows = new RowList(this, 'listLayer', {
    make: () => new ClubRequteItem(),
    fill: (row, place: number) => row.setData(gameData.clubItemList.clubList.get(place), place),
    gap: 4,
  })
  private readonly wait = this.afterFrames(LOADING_TEXT_DELAY, () =>
    this.reveal(true, 'tipsLabel1', 'tipsLabel2'),
  )

  constructor(controller: ClubController) {
    super('clubRequteView.ExportJson')
    const { clubInfo, clubItemList, selfPlayerInfo } = gameData
    this.setTexts({
      delLabel: getText('ClubRequtePanel.text1'),
      joinBtn__1: getText('ClubRequtePanel.text2'),
      createBtn__1: getText('ClubRequtePanel.text3'),
    })
    this.reveal(false, 'tipsLabel1', 'tipsLabel2')
    const showJoining = () => this.reveal(selfPlayerInfo!.level >= clubInfo.autoJoinLevel, 'joinBtn__1')
    showJoining()
    this.follow(selfPlayerInfo!, EventNames.playerInfo_levelUpdate, showJoining)
    this.onPress({
      leftBtn: () => this.turnTo(this.currentPage - 1),
      rightBtn: () => this.turnTo(this.currentPage + 1),
      joinBtn__1: () => facade.clubMessageSender.sendClubAutoJoin(),
      createBtn__1: () => controller.showCreationView(),
    })
    this.follow(clubItemList, EventNames.club_list_update, this.setClubListInfo)
    this.follow(clubInfo, EventNames.club_RequteInfo, () => this.setClubListInfo())
    this.requestPage(1)
    facade.clubMessageSender.sendRequteClubInfo()
  }

  /** `lastPlace` is the rank of the last club on the page that was loaded. */
  private setClubListInfo(lastPlace?: number) {
    const { pageCount, totalClubCount } = gameData.clubItemList
    this.drop(this.wait)
    this.reveal(false, 'tipsLabel1', 'tipsLabel2')
    this.currentPage = lastPlace ? Math.ceil(lastPlace / pageCount) : 1
    this.totalPage = Math.ceil(totalClubCount / pageCount)
    this.setTexts({ progressLabel: `${this.currentPage}/${this.totalPage}` })
    const first = (this.currentPage - 1) * pageCount
    this.rows.show(PLACES.map(place => first + place).filter(place => place <= totalClubCount))
  }

  private turnTo(page: number) {
    if (page >= 1 && page <= this.totalPage) this.requestPage(page)
  }

  private requestPage(page: number) {
    facade.clubMessageSender.sendClubList(page, gameData.clubItemList.pageCount)
  }
}
