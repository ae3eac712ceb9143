import type { Role } from '../Role'
import type { World } from '../World'
import type { Fighter } from './Fighter'
import { Hero } from './Hero'

interface Entry {
  attacker: Fighter
  damage: number
}

/** The damage that a monster has taken from each attacker since it was last at full HP. */
export class DamageLog {
  /** Heroes are entered by role, since a player who reconnects gets a new `Hero`. */
  private readonly entries = new Map<Role | Fighter, Entry>()

  constructor(private readonly world: World) {}

  add(attacker: Fighter, damage: number) {
    const key = keyOf(attacker)
    const before = this.entries.get(key)?.damage ?? 0
    this.entries.set(key, { attacker, damage: before + damage })
  }

  has(attacker: Fighter) {
    return this.entries.has(keyOf(attacker))
  }

  clear() {
    this.entries.clear()
  }

  /** Copies the damage dealt by players from another log, converted by `scale`. */
  copyPlayerDamageFrom(other: DamageLog, scale: (damage: number) => number) {
    for (const [key, { attacker, damage }] of other.entries)
      if (attacker.isPlayerControlled) this.entries.set(key, { attacker, damage: scale(damage) })
  }

  /**
   * All attackers with their damage, in the order of their first hits. An attacker who has reconnected is listed with
   * his new `Hero`.
   */
  list(): Entry[] {
    return [...this.entries.values()].map(({ attacker, damage }) => ({
      attacker: (attacker instanceof Hero && this.world.findHero(attacker.id)) || attacker,
      damage,
    }))
  }

  /** The highest damage first. */
  listRanking() {
    return this.list().sort((one, other) => other.damage - one.damage)
  }
}

function keyOf(attacker: Fighter) {
  return attacker instanceof Hero ? attacker.role : attacker
}
