/** What the player has switched on and off. */
export class GameSetting {
  showOtherPlayer = true
}
