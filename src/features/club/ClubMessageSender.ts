import { facade } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
/** Carries the messages of the club. */
export class ClubMessageSender {
  add() {}
  sendApplyClub(_clubId: number) {}
  sendRequteClubInfo() {}
  sendClubJobChange(_userId: number, _job: number) {}
  sendClubMasterChange(_userId: number) {}
  /** Asks who is in the own club, and who of them plays. */
  sendClubMember() {
    facade.messageManager.sendCode(ProtocolCodes.CLUB_MEMBER_LIST)
  }

  sendClubMemberCick(_userId: number) {}
}
