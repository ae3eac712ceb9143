/** Carries the messages of the club's treasures. */
export class FamilyTreasuresMessageSender {
  add() {}
}
