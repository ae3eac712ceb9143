import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { type Strength, soften } from '../../world/measure'
import type { Zone } from '../../world/Zone'

/** How hard he strikes, compared with those who fall within half a minute: he lasts for ten. */
const EASE = 0.1

/** A boss whom a whole club fights. What he has suffered stays, and each blow is counted. */
export class ClubFoe extends Monster {
  protected override readonly recovers = false

  constructor(
    zone: Zone,
    row: MonsterTemplateInfo,
    home: Readonly<Point>,
    strength: Strength,
    private readonly count: (hero: Hero, damage: number) => void,
  ) {
    super(zone, row, home, soften(strength, EASE))
  }

  /** The same share of less life is left. */
  weaken(maxHp: number) {
    if (maxHp >= this.maxHp) return
    this.hp = Math.ceil((this.hp / this.maxHp) * maxHp)
    this.maxHp = maxHp
    this.tellLife()
  }

  override hurt(damage: number, by: Fighter) {
    if (by instanceof Hero) this.count(by, Math.min(damage, this.hp))
    return super.hurt(damage, by)
  }
}
