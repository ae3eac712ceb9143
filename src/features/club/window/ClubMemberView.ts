import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ComboBoxList } from '../../../ui/common/ComboBoxList'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { type ClubMemberInfo, isOfficer } from '../clubRecords'
import type { ClubController } from './ClubController'
import { ClubMemberItemView } from './ClubMemberItemView'

const ADMISSION_LIST_WIDTH = 180
/** Position of the drop-down list, from the middle of the window. It opens above its button. */
const ADMISSION_LIST_POSITION = { x: 176, y: -234 }

/** The page with the club's members. Officers also see the number of applications, and set who may join without one. */
export class ClubMemberView extends QVNode {
  private readonly rows = new RowList(this, 'listView', {
    id: (member: ClubMemberInfo) => member.userId,
    make: () => new ClubMemberItemView(),
    fill: (row, member) => row.setData(member),
    gap: [0, 4],
  })
  /** The drop-down list with the `admissionTexts`, while it is open. */
  private comboBox: ComboBoxList | null = null
  /** Texts that say who may join without an application. The indexes are those of `ClubAdmission`. */
  private readonly admissionTexts = [
    getText('ClubMemberView.text1'),
    getText('ClubMemberView.text2', gameData.clubInfo.autoJoinLevel),
    getText('ClubMemberView.text3'),
  ]

  constructor(controller: ClubController) {
    super('clubMemberView.ExportJson')
    const { clubInfo, selfPlayerInfo } = gameData
    this.onPress({ requteBtn: () => controller.showRequteInfoView(), conditionBtn: this.openAdmissionRules })
    this.follow(clubInfo, EventNames.club_memberList_update, this.initView)
    this.follow(clubInfo, EventNames.club_memberList_update_Kick, this.initView)
    this.follow(clubInfo, EventNames.club_memberList_update_jobUpdate, this.clubMemberJobUpdate)
    this.follow(clubInfo, EventNames.club_applyList_update, this.applyListView)
    this.follow(clubInfo, EventNames.club_info_update, this.showAdmissionRule)
    this.follow(selfPlayerInfo!, EventNames.playerInfo_club, this.showAdmissionRule)
    this.follow(facade.dispatcher, EventNames.global_comboBox, this.comboBoxSelectHandler)
    this.showAdmissionRule()
    this.applyListView()
    facade.clubMessageSender.sendClubMember()
    if (isOfficer(selfPlayerInfo!.clubJob)) facade.clubMessageSender.sendApplyList()
  }

  private initView() {
    this.rows.show(gameData.clubInfo.members)
  }

  private clubMemberJobUpdate(index: number) {
    const member = gameData.clubInfo.members[index]
    if (member) this.rows.getRow(member.userId)?.setData(member)
  }

  /** Shows how many players have applied to the club. */
  private applyListView() {
    const count = gameData.clubInfo.applys.length
    this.setTexts({ numLabel: count })
    this.reveal(count > 0, 'requteBtn', 'requteImg', 'handleBtn_Copy0', 'tipPop', 'numLabel')
  }

  // ---- who may join without an application

  private showAdmissionRule() {
    const { clubInfo, selfPlayerInfo } = gameData
    this.setTexts({ limitLabel: this.admissionTexts[clubInfo.autoInFightLevel] })
    this.reveal(isOfficer(selfPlayerInfo!.clubJob), 'conditionBtn', 'borad1__3', 'limitLabel', 'imgBtn')
  }

  private openAdmissionRules() {
    const list = new ComboBoxList(this.admissionTexts, ADMISSION_LIST_WIDTH, ADMISSION_LIST_POSITION)
    this.comboBox = this.own(list)
  }

  /** `choice` is the index of the text plus 1, or 0 for a press outside of the list. */
  private comboBoxSelectHandler(choice: number) {
    if (!this.comboBox) return
    this.comboBox = this.drop(this.comboBox)
    const admission = choice - 1
    const text = this.admissionTexts[admission]
    if (!text) return
    this.setTexts({ limitLabel: text })
    facade.clubMessageSender.sendAutoJoinLevel(admission)
  }
}
