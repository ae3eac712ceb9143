/** One god weapon of a player. */
export class WeaponGodInfo {
  level = 0
  isUse = false

  constructor(readonly type = 0) {}
}
