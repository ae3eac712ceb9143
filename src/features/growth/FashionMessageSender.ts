/** Carries the messages of looks and advance systems. */
export class FashionMessageSender {
  add() {}
}
