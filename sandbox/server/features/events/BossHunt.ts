import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { measure } from '../../world/measure'
import { EventPlace } from './EventPlace'

const SECOND = 1000
/** How much of a player's damage each of his companions does. */
const COMPANION_SHARE = 0.7
/** With less of a boss nobody opens all his boxes. */
const LEAST_LIFE = 0.6

/** Many fight one boss after the other; everybody's score is his own damage. */
export abstract class BossHunt extends EventPlace {
  private isWon = false
  private hasNews = false
  private nextNews = 0

  /** Who comes after the victory begins anew. */
  override get isOver() {
    return this.isWon || super.isOver
  }

  wounded(boss: Monster, by: Fighter, damage: number) {
    if (by instanceof Hero) this.score(by, damage)
    this.hasNews = true
    this.hurt(boss)
    if (!boss.isDead) return
    this.tellAll()
    this.fallen(boss)
  }

  /** Once a second at most. */
  pass(now: number) {
    if (!this.hasNews || now < this.nextNews) return
    this.hasNews = false
    this.nextNews = now + SECOND
    this.tellAll()
  }

  /** The last one has fallen: what it gives is theirs at once, and their clients lead them out. */
  protected win() {
    this.isWon = true
    for (const hero of this.company) {
      if (!hero.player) continue
      this.retire(hero)
      hero.player.send(ProtocolCodes.COPY_FINISH)
    }
  }

  /** Whether he can win here what he would alone: enough is left of a boss who befits him, or he has hunted here before. */
  protected hasPartFor(hero: Hero) {
    const boss = [...this.monsters.values()].find(({ isDead }) => !isDead)
    if (!boss || this.knows(hero)) return true
    return boss.hp >= LEAST_LIFE * Math.max(boss.maxHp, this.measureBoss(boss.row, hero).hp)
  }

  protected hurt(_boss: Monster) {}
  protected abstract fallen(boss: Monster): void

  protected override lose() {}

  protected override makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    return new Quarry(
      this,
      row,
      this.ground.nearestOpen(home),
      this.measureBoss(row, this.challenger, factor),
    )
  }

  private measureBoss(row: MonsterTemplateInfo, hero: Hero, factor?: number) {
    const strength = measure(row, [hero], factor)
    strength.hp = Math.round(strength.hp * (1 + COMPANION_SHARE * (this.rules.size - 1)))
    return strength
  }
}

/** Tells its place who took how much of its life. */
class Quarry extends Monster {
  override hurt(damage: number, by: Fighter) {
    const before = this.hp
    const left = super.hurt(damage, by)
    if (this.zone instanceof BossHunt) this.zone.wounded(this, by, before - left)
    return left
  }

  override beat(now: number) {
    super.beat(now)
    if (this.zone instanceof BossHunt) this.zone.pass(now)
  }
}
