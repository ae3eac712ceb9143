/** Carries the messages of the club. */
export class ClubMessageSender {
  add() {}
  sendClubJobChange(_userId: number, _job: number) {}
  sendClubMasterChange(_userId: number) {}
  sendClubMemberCick(_userId: number) {}
}
