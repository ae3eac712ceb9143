/** Carries the messages of shops and of the online award. */
export class StatMessageSender {
  add() {}
}
