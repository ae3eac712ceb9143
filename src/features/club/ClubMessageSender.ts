/** Carries the messages of the club. */
export class ClubMessageSender {
  add() {}
  sendApplyClub(_clubId: number) {}
  sendRequteClubInfo() {}
  sendClubJobChange(_userId: number, _job: number) {}
  sendClubMasterChange(_userId: number) {}
  sendClubMemberCick(_userId: number) {}
}
