import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode, type Text } from '../../../ui/widgets/QVNode'
import type { ClubListItem } from '../ClubList'
import { MAX_DAILY_APPLICATIONS } from '../clubRules'

const CLUB_FULL = 'ClubRequtePanel.text5'
const ALREADY_APPLIED = 'ClubRequtePanel.text6'
const NO_APPLICATIONS_LEFT = 'ClubRequtePanel.text7'

/** A club in the list of clubs. It has a button to apply, unless the club is full or the player has already applied. */
export class ClubRequteItem extends QVNode {
  private club: ClubListItem | undefined

  constructor() {
    super('clubRequteItem.ExportJson')
    this.setTexts({ requteBtn__1: getText('ClubRequtePanel.text4') })
    this.onPress({ requteBtn__1: this.apply })
  }

  /** Without a club the row is empty. */
  setData(club: ClubListItem | undefined, rank: number) {
    this.club = club
    const { clubMemberNums: maxMembers } = gameData.clubItemList
    this.setTexts({
      rankLabel: club && rank,
      clubName: club?.clubName,
      joyerName: club?.masterName,
      strengthLabel: club?.totalFight,
      numLabel: club && `${club.memberCount}/${maxMembers}`,
    })
    this.showButtonOrState()
  }

  private showButtonOrState() {
    const { club } = this
    const refusal = club ? findRefusal(club) : null
    const canApply = club !== undefined && refusal === null
    this.reveal(canApply, 'requteBtn__1')
    this.setTexts({ tipsLabel: refusal ?? '' })
  }

  private apply() {
    const hasApplicationsLeft = gameData.clubInfo.selfRequteNum < MAX_DAILY_APPLICATIONS
    if (!hasApplicationsLeft) facade.tipsManager.quickTip.show(getText(NO_APPLICATIONS_LEFT))
    else if (this.club) this.sendApplication(this.club.clubId)
  }

  private sendApplication(clubId: number) {
    sendOnce(this, {
      requestId: `club ${clubId}`,
      send: () => {
        this.reveal(false, 'requteBtn__1')
        facade.clubMessageSender.sendApplyClub(clubId)
      },
      // If the server has refused the application, the button is shown again.
      onEnd: this.showButtonOrState,
    })
  }
}

/** Says why the player can't apply to a club; null if he can. */
function findRefusal({ clubId, memberCount }: ClubListItem): Text | null {
  const { clubInfo, clubItemList } = gameData
  if (memberCount >= clubItemList.clubMemberNums) return [getText(CLUB_FULL), ColorType.red]
  const hasApplied = clubInfo.selfRequteList.includes(clubId)
  return hasApplied ? [getText(ALREADY_APPLIED), ColorType.lightGreen] : null
}
