import { PlayerPropertyRecord } from '../../../src/features/player/PlayerRecords'
import { filled } from '../../../src/net/wire'
import type { Role } from '../Role'

/**
 * The strength of a bot that fights with or against players: it has the properties of the strongest of them, multiplied
 * by a factor. Against a weaker player it is only as strong as it would be against him alone.
 */
export class BorrowedStrength {
  /** The properties of the strongest player in the fight, multiplied by the factor. */
  properties: PlayerPropertyRecord
  private readonly propertiesByPlayer = new Map<Role, PlayerPropertyRecord>()

  constructor(
    role: Role,
    private readonly factor: number,
  ) {
    this.properties = this.copyPropertiesOf(role)
  }

  /** The player's properties are copied when he enters the fight, so that later improvements give him an advantage. */
  propertiesAgainst(role: Role) {
    return this.propertiesByPlayer.get(role) ?? this.copyPropertiesOf(role)
  }

  copyPropertiesOf(role: Role) {
    const { maxHP, attack, defense, propertys } = role.self.properties
    const hp = Math.round(maxHP * this.factor)
    const copy = filled(PlayerPropertyRecord, {
      maxHP: hp,
      currentHp: hp,
      attack: Math.round(attack * this.factor),
      defense,
      propertys,
    })
    this.propertiesByPlayer.set(role, copy)
    return copy
  }
}
