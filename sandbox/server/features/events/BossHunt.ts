import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { keep } from '../../keep'
import { rowsOf } from '../../rows'
import type { Fighter } from '../../world/Fighter'
import { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { measure } from '../../world/measure'
import { EventPlace } from './EventPlace'

const SECOND = 1000
/** How much of a player's damage each of his companions does. */
const COMPANION_SHARE = 0.7

/** Many fight one boss after the other; everybody's score is his own damage. */
export abstract class BossHunt extends EventPlace {
  private readonly opened = keep((_hero: Hero) => new Set<number>())
  private isWon = false
  private hasNews = false
  private nextNews = 0

  /** Who comes after the victory begins anew. */
  override get isOver() {
    return this.isWon || super.isOver
  }

  /** Boxes that were opened, by their rows. */
  openedBy(hero: Hero): readonly RankAwardTemplateInfo[] {
    return [...this.opened(hero)].map(id => findRow(id)!)
  }

  /** Of the type, for who has done enough damage. */
  openBox(hero: Hero, type: number, awardId: number) {
    const row = findRow(awardId)
    const opened = this.opened(hero)
    const stage = Math.max(1, hero.role.self.xianwei)
    if (row?.type !== type || row.stage !== stage || opened.has(awardId)) return
    if (this.scoreOf(hero) < row.exCondition[0]!) return
    opened.add(awardId)
    this.reward(
      hero,
      row.awardList.map(([id, count]) => [id!, count!]),
    )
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

  protected hurt(_boss: Monster) {}
  protected abstract fallen(boss: Monster): void

  protected override lose() {}

  protected override makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    const strength = measure(row, this.rivals, factor)
    strength.hp = Math.round(strength.hp * (1 + COMPANION_SHARE * (this.rules.size - 1)))
    return new Quarry(this, row, this.ground.nearestOpen(home), strength)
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

function findRow(awardId: number) {
  return rowsOf(RankAwardTemplateInfo).find(({ id }) => id === awardId)
}
