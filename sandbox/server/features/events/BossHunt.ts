import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { scaleMonster } from '../../world/monsterStats'
import { EventInstance } from './EventInstance'

const SECOND = 1000
/** Damage of each further fighter, compared with the player's. */
const ALLY_DAMAGE_SHARE = 0.7
/** A new player needs this share of a boss to reach the score for all boxes. */
const MIN_BOSS_SHARE = 0.6

/** Several players fight one boss after the other. The score is the damage that each has done. */
export abstract class BossHunt extends EventInstance {
  private isWon = false
  private hasNews = false
  private nextNews = 0

  /** A player who comes after the victory begins a new hunt. */
  override get isOver() {
    return this.isWon || super.isOver
  }

  handleHit(boss: Monster, by: Fighter, damage: number) {
    if (by instanceof Hero) this.addScore(by, damage)
    this.hasNews = true
    this.handleBossHurt(boss)
    if (!boss.isDead) return
    this.sendStateToAll()
    this.handleBossDeath(boss)
  }

  /** At most once a second. */
  sendNews(now: number) {
    if (!this.hasNews || now < this.nextNews) return
    this.hasNews = false
    this.nextNews = now + SECOND
    this.sendStateToAll()
  }

  /** The last boss has fallen: all players are rewarded at once, and their clients leave. */
  protected win() {
    this.isWon = true
    for (const hero of this.participants) {
      if (!hero.player) continue
      this.endRunOf(hero)
      hero.player.send(ProtocolCodes.COPY_FINISH)
    }
  }

  /**
   * Whether enough of the boss is left for him to win as much as he would alone. Players who were here before may
   * always return.
   */
  protected isWorthJoining(hero: Hero) {
    const boss = [...this.monsters.values()].find(({ isDead }) => !isDead)
    if (!boss || this.hasFighter(hero)) return true
    return boss.hp >= MIN_BOSS_SHARE * Math.max(boss.maxHp, this.measureBoss(boss.row, hero).hp)
  }

  protected handleBossHurt(_boss: Monster) {}
  protected abstract handleBossDeath(boss: Monster): void

  protected override handleDeath() {}

  protected override makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    return new HuntedBoss(
      this,
      row,
      this.ground.nearestOpen(home),
      this.measureBoss(row, this.challenger, factor),
    )
  }

  private measureBoss(row: MonsterTemplateInfo, hero: Hero, factor?: number) {
    const strength = scaleMonster(row, [hero], factor)
    strength.hp = Math.round(strength.hp * (1 + ALLY_DAMAGE_SHARE * (this.rules.size - 1)))
    return strength
  }
}

/** Reports each hit to its hunt. */
class HuntedBoss extends Monster {
  override hurt(damage: number, by: Fighter) {
    const before = this.hp
    const left = super.hurt(damage, by)
    if (this.zone instanceof BossHunt) this.zone.handleHit(this, by, before - left)
    return left
  }

  override tick(now: number) {
    super.tick(now)
    if (this.zone instanceof BossHunt) this.zone.sendNews(now)
  }
}
