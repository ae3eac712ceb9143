import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { MAX_DAILY_APPLICATIONS } from '../../club/clubRules'
import type { RankItemInfo } from '../rankRecords'
import { RankListRow } from './RankListRow'
import type { RankKind } from './rankKinds'

const BUTTON = 'btn/ui_btn1_2.png'
const PALE_BUTTON = 'btn/ui_btn1_4.png'

/** A row in the ranking of clubs, with a button to apply for players without a club. */
export class ClubListRow extends RankListRow {
  private readonly button = this.find('upBtn_Copy0', QVImageView)

  constructor(
    kind: RankKind,
    private readonly club: RankItemInfo,
  ) {
    super(kind)
    this.showRow(club)
    onClickInList(this.button, this.apply, this)
    this.follow(gameData.clubInfo, EventNames.club_RequteInfo, this.updateButton)
    // When the last open application is refused, the server only sends the list of clubs again.
    this.follow(gameData.clubItemList, EventNames.club_list_update, this.updateButton)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.updateButton)
    this.updateButton()
  }

  private apply() {
    if (gameData.clubInfo.selfRequteNum >= MAX_DAILY_APPLICATIONS) {
      facade.tipsManager.quickTip.show('今日已达申请上限!')
      return
    }
    const { userId } = this.club
    sendOnce(this, {
      requestId: `club ${userId}`,
      send: () => {
        this.showHasApplied(true)
        facade.clubMessageSender.sendApplyClub(userId)
      },
      onEnd: this.updateButton,
    })
  }

  /** The button is hidden for players who have a club, and for clubs that are full. */
  private updateButton() {
    const isFull = this.club.otherStage >= gameData.clubItemList.clubMemberNums
    this.reveal(gameData.selfPlayerInfo!.clubId <= 0 && !isFull, 'upBtn_Copy0', 'titleLabel')
    this.showHasApplied(gameData.clubInfo.selfRequteList.includes(this.club.userId))
  }

  private showHasApplied(hasApplied: boolean) {
    this.button.setFrame(hasApplied ? PALE_BUTTON : BUTTON)
    this.button.setTouchEnabled(!hasApplied)
    this.setTexts({ titleLabel: hasApplied ? '已申请' : '申请' })
  }
}
