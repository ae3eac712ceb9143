import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { scaleMonster } from '../../world/monsterStats'
import { EventInstance } from './EventInstance'

const DAMAGE_REPORT_INTERVAL_MS = 1000
/** A boss gets more HP for each further fighter, who is expected to do this share of the player's damage. */
const ALLY_DAMAGE_SHARE = 0.7
/** With this share of a boss left, a new player can still reach the score for all boxes. */
const MIN_BOSS_SHARE = 0.6

/** Several players fight one boss after the other. The score is the damage that each has done. */
export abstract class BossHunt extends EventInstance {
  private isWon = false
  private hasUnsentDamage = false
  private nextReportAt = 0

  /** A player who comes after the victory begins a new hunt. */
  override get isOver() {
    return this.isWon || super.isOver
  }

  /** Called by the boss for each hit, also for the deadly one. */
  handleHit(boss: Monster, attacker: Fighter, damage: number) {
    if (attacker instanceof Hero) this.addScore(attacker, damage)
    this.hasUnsentDamage = true
    this.handleBossHurt(boss)
    if (!boss.isDead) return
    this.sendStateToAll()
    this.handleBossDeath(boss)
  }

  /** Called by the boss at each tick. */
  reportDamage(now: number) {
    if (!this.hasUnsentDamage || now < this.nextReportAt) return
    this.hasUnsentDamage = false
    this.nextReportAt = now + DAMAGE_REPORT_INTERVAL_MS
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
   * Whether enough of the boss is left for a new player to win as much as he would alone. Players who were here before
   * may always return.
   */
  protected isWorthJoining(hero: Hero) {
    const boss = [...this.monsters.values()].find(({ isDead }) => !isDead)
    if (!boss || this.hasFighter(hero)) return true
    const ownBoss = this.scaleBoss(boss.row, hero)
    return boss.hp >= MIN_BOSS_SHARE * Math.max(boss.maxHp, ownBoss.hp)
  }

  protected handleBossHurt(_boss: Monster) {}
  protected abstract handleBossDeath(boss: Monster): void

  /** `handleHit` calls `handleBossDeath` instead. */
  protected override handleDeath() {}

  protected override makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    const stats = this.scaleBoss(row, this.challenger, factor)
    return new HuntedBoss(this, row, this.ground.nearestOpen(home), stats)
  }

  /** Scales the boss to the player's strength, with more HP for the other fighters. */
  private scaleBoss(row: MonsterTemplateInfo, hero: Hero, factor?: number) {
    const stats = scaleMonster(row, [hero], factor)
    const allyCount = this.rules.size - 1
    return { ...stats, hp: Math.round(stats.hp * (1 + ALLY_DAMAGE_SHARE * allyCount)) }
  }
}

/** Reports each hit to the `BossHunt` in which it is fought. */
class HuntedBoss extends Monster {
  override hurt(damage: number, attacker: Fighter) {
    const formerHp = this.hp
    const hpLeft = super.hurt(damage, attacker)
    if (this.zone instanceof BossHunt) this.zone.handleHit(this, attacker, formerHp - hpLeft)
    return hpLeft
  }

  override tick(now: number) {
    super.tick(now)
    if (this.zone instanceof BossHunt) this.zone.reportDamage(now)
  }
}
