import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { type MonsterStats, weakenAttack } from '../../world/monsterStats'
import type { Zone } from '../../world/Zone'

/**
 * A club's boss has only this share of the usual attack, since its fight takes ten minutes and that of an ordinary boss
 * half a minute.
 */
const ATTACK_SHARE = 0.1

/** A boss for a whole club. It never heals, and reports the damage of each hit. */
export class ClubBoss extends Monster {
  protected override readonly healsOutOfCombat = false

  constructor(
    zone: Zone,
    row: MonsterTemplateInfo,
    home: Readonly<Point>,
    stats: MonsterStats,
    private readonly reportDamage: (hero: Hero, damage: number) => void,
  ) {
    super(zone, row, home, weakenAttack(stats, ATTACK_SHARE))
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
