import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ClubListItem } from '../ClubList'
import { MAX_DAILY_APPLICATIONS } from '../clubRules'

/** A club in the list, with a button to apply unless the club is full or was asked before. */
export class ClubRequteItem extends QVNode {
  private club: ClubListItem | undefined
  private place = 0

  constructor() {
    super('clubRequteItem.ExportJson')
    this.setTexts({ requteBtn__1: getText('ClubRequtePanel.text4') })
    this.onPress({ requteBtn__1: this.apply })
  }

  setData(club: ClubListItem | undefined, place: number) {
    this.club = club
    this.place = place
    const { clubMemberNums } = gameData.clubItemList
    const isFull = club !== undefined && club.memberCount >= clubMemberNums
    const hasApplied = club !== undefined && gameData.clubInfo.selfRequteList.includes(club.clubId)
    this.reveal(club !== undefined && !isFull && !hasApplied, 'requteBtn__1')
    this.setTexts({
      rankLabel: club && place,
      clubName: club?.clubName,
      joyerName: club?.masterName,
      strengthLabel: club?.totalFight,
      numLabel: club && `${club.memberCount}/${clubMemberNums}`,
      tipsLabel: '',
    })
    if (isFull) this.setTexts({ tipsLabel: [getText('ClubRequtePanel.text5'), ColorType.red] })
    else if (hasApplied)
      this.setTexts({ tipsLabel: [getText('ClubRequtePanel.text6'), ColorType.lightGreen] })
  }

  private apply() {
    if (gameData.clubInfo.selfRequteNum >= MAX_DAILY_APPLICATIONS) {
      facade.tipsManager.quickTip.show(getText('ClubRequtePanel.text7'))
    } else if (this.club) {
      const { clubId } = this.club
      sendOnce(this, {
        requestId: `club ${clubId}`,
        send: () => {
          this.reveal(false, 'requteBtn__1')
          facade.clubMessageSender.sendApplyClub(clubId)
        },
        onEnd: () => this.setData(this.club, this.place),
      })
    }
  }
}
