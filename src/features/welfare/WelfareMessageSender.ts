/** Carries the messages of the welfare. */
export class WelfareMessageSender {
  add() {}
}
