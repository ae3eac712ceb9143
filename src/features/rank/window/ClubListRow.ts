import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { MAX_DAILY_APPLICATIONS } from '../../club/clubRules'
import type { RankItemInfo } from '../rankRecords'
import { RankListRow } from './RankListRow'
import type { RankKind } from './rankKinds'

const BUTTON_FRAME = 'btn/ui_btn1_2.png'
const APPLIED_BUTTON_FRAME = 'btn/ui_btn1_4.png'

/** A row in the ranking of clubs, with a button to apply for players without a club. */
export class ClubListRow extends RankListRow {
  private readonly button = this.find('upBtn_Copy0', QVImageView)

  constructor(
    kind: RankKind,
    private readonly club: RankItemInfo,
  ) {
    super(kind)
    this.showRow(club)
    onClickInList(this.button, this.applyToClub, this)
    this.follow(gameData.clubInfo, EventNames.club_RequteInfo, this.updateButton)
    // If a club refuses the player's last open application, the server only sends the list of clubs again.
    this.follow(gameData.clubItemList, EventNames.club_list_update, this.updateButton)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_club, this.updateButton)
    this.updateButton()
  }

  private applyToClub() {
    if (gameData.clubInfo.selfRequteNum >= MAX_DAILY_APPLICATIONS) {
      facade.tipsManager.quickTip.show('今日已达申请上限!')
      return
    }
    const { userId: clubId } = this.club
    const send = () => {
      this.showHasApplied(true)
      facade.clubMessageSender.sendApplyClub(clubId)
    }
    sendOnce(this, { requestId: `club ${clubId}`, send, onEnd: this.updateButton })
  }

  /** Hides the button to apply if the player has a club, or if this club is full. */
  private updateButton() {
    const { clubId: ownClubId } = gameData.selfPlayerInfo!
    const hasClub = ownClubId > 0
    const memberCount = this.club.otherStage
    const isFull = memberCount >= gameData.clubItemList.clubMemberNums
    this.reveal(!hasClub && !isFull, 'upBtn_Copy0', 'titleLabel')
    this.showHasApplied(gameData.clubInfo.selfRequteList.includes(this.club.userId))
  }

  private showHasApplied(hasApplied: boolean) {
    this.button.setFrame(hasApplied ? APPLIED_BUTTON_FRAME : BUTTON_FRAME)
    this.button.setTouchEnabled(!hasApplied)
    this.setTexts({ titleLabel: hasApplied ? '已申请' : '申请' })
  }
}
