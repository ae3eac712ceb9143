import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ClubController } from './ClubController'
import { ClubRequteItem } from './ClubRequteItem'

const PLACES = [1, 2, 3, 4, 5, 6]
/** In frames. */
const PATIENCE = 60

/** Who has no club finds one here, page by page, or founds his own. */
export class ClubRequtePanel extends QVPanel {
  private currentPage = 1
  private totalPage = 0
  private readonly rows = new RowList(this, 'listLayer', {
    make: () => new ClubRequteItem(),
    fill: (row, place: number) => row.setData(gameData.clubItemList.clubList.get(place), place),
    gap: 4,
  })
  private readonly wait = this.afterFrames(PATIENCE, () => this.reveal(true, 'tipsLabel1', 'tipsLabel2'))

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
    this.ask(1)
    facade.clubMessageSender.sendRequteClubInfo()
  }

  /** With the last place of the page that came. */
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
    if (page >= 1 && page <= this.totalPage) this.ask(page)
  }

  private ask(page: number) {
    facade.clubMessageSender.sendClubList(page, gameData.clubItemList.pageCount)
  }
}
