import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { type MonsterStats, weakenAttack } from '../../world/monsterStats'
import type { Zone } from '../../world/Zone'

/** Its attack is reduced to this share: an ordinary boss falls within half a minute, a club's boss only after ten. */
const ATTACK_SHARE = 0.1

/** A boss for a whole club. It never heals, and reports the damage of each hit. */
export class ClubFoe extends Monster {
  protected override readonly healsOutOfCombat = false

  constructor(
    zone: Zone,
    row: MonsterTemplateInfo,
    home: Readonly<Point>,
    strength: MonsterStats,
    private readonly reportDamage: (hero: Hero, damage: number) => void,
  ) {
    super(zone, row, home, weakenAttack(strength, ATTACK_SHARE))
  }

  /** Lowers the maximum; the boss keeps the same share of its hit points. */
  lowerMaxHp(maxHp: number) {
    if (maxHp >= this.maxHp) return
    this.hp = Math.ceil((this.hp / this.maxHp) * maxHp)
    this.maxHp = maxHp
    this.broadcastHp()
  }

  override hurt(damage: number, by: Fighter) {
    if (by instanceof Hero) this.reportDamage(by, Math.min(damage, this.hp))
    return super.hurt(damage, by)
  }
}
