/** Carries the messages of the equipment. */
export class WeaponMessageSender {
  add() {}
}
