import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ComboBoxList } from '../../../ui/common/ComboBoxList'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ClubMemberInfo } from '../clubRecords'
import type { ClubController } from './ClubController'
import { ClubMemberItemView } from './ClubMemberItemView'

const CHOICE_WIDTH = 180
/** Position of the list, which opens above its button, from the middle of the window. */
const CHOICE_PLACE = { x: 180, y: -190 }

/** The members page. Officers also see the applications, and choose who may join without one. */
export class ClubMemberView extends QVNode {
  private readonly rows = new RowList(this, 'listView', {
    id: (member: ClubMemberInfo) => member.userId,
    make: () => new ClubMemberItemView(),
    fill: (row, member) => row.setData(member),
    gap: [0, 4],
  })
  private comboBox: ComboBoxList | null = null
  /** Texts for who may join without an application, by `ClubAdmission`. */
  private readonly admissionTexts = [
    getText('ClubMemberView.text1'),
    getText('ClubMemberView.text2', gameData.clubInfo.autoJoinLevel),
    getText('ClubMemberView.text3'),
  ]

  constructor(controller: ClubController) {
    super('clubMemberView.ExportJson')
    const { clubInfo, selfPlayerInfo } = gameData
    this.onPress({ requteBtn: () => controller.showRequteInfoView(), conditionBtn: this.openAdmissionList })
    this.follow(clubInfo, EventNames.club_memberList_update, this.initView)
    this.follow(clubInfo, EventNames.club_memberList_update_Kick, this.initView)
    this.follow(clubInfo, EventNames.club_memberList_update_jobUpdate, this.clubMemberJobUpdate)
    this.follow(clubInfo, EventNames.club_applyList_update, this.applyListView)
    this.follow(clubInfo, EventNames.club_info_update, this.showAdmission)
    this.follow(selfPlayerInfo!, EventNames.playerInfo_club, this.showAdmission)
    this.follow(facade.dispatcher, EventNames.global_comboBox, this.comboBoxSelectHandler)
    this.showAdmission()
    this.applyListView()
    facade.clubMessageSender.sendClubMember()
    if (selfPlayerInfo!.clubJob > 0) facade.clubMessageSender.sendApplyList()
  }

  private initView() {
    this.rows.show(gameData.clubInfo.members)
  }

  private clubMemberJobUpdate(index: number) {
    const member = gameData.clubInfo.members[index]
    if (member) this.rows.getRow(member.userId)?.setData(member)
  }

  private applyListView() {
    const count = gameData.clubInfo.applys.length
    this.setTexts({ numLabel: count })
    this.reveal(count > 0, 'requteBtn', 'requteImg', 'handleBtn_Copy0', 'tipPop', 'numLabel')
  }

  // ---- who may join

  private showAdmission() {
    const { clubInfo, selfPlayerInfo } = gameData
    this.setTexts({ limitLabel: this.admissionTexts[clubInfo.autoInFightLevel] })
    this.reveal(selfPlayerInfo!.clubJob > 0, 'conditionBtn', 'borad1__3', 'limitLabel', 'imgBtn')
  }

  private openAdmissionList() {
    this.comboBox = this.own(new ComboBoxList(this.admissionTexts, CHOICE_WIDTH, CHOICE_PLACE))
  }

  /** `choice` counts from 1, beginning with the lowest text; 0 is a press outside the list. */
  private comboBoxSelectHandler(choice: number) {
    if (!this.comboBox) return
    this.comboBox = this.drop(this.comboBox)
    const text = this.admissionTexts[choice - 1]
    if (!text) return
    this.setTexts({ limitLabel: text })
    facade.clubMessageSender.sendAutoJoinLevel(choice - 1)
  }
}
