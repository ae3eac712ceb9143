import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { monstersReply } from '../../../../src/features/copy/copyMessages'
import { CopyResult, copyResultReply } from '../../../../src/features/copy/copyResults'
import { filled } from '../../../../src/net/wire'
import { deliver } from '../../goods'
import type { Gift } from '../../Inventory'
import { keep } from '../../keep'
import type { Role } from '../../Role'
import type { RunRecord } from '../../RunRecord'
import { findMonsterRow } from '../../rows'
import type { World } from '../../World'
import type { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { measure } from '../../world/measure'
import { Place, type PlaceOptions } from '../../world/Place'
import { sumUp } from './awards'
import { payBack } from './prices'
import { tellAwards } from './tell'

/** The client leaves two seconds after the last monster; who doesn't is led out, in milliseconds. */
const GRACE = 6000

interface Outcome {
  copyId: number
  stage: number
  value: number
  /** A copy may have several maps, and all that they gave. */
  record: RunRecord
  isWon: boolean
  farewell: string
}

/** What a role still has to hear of the copy that he has left. */
const outcomeOf = keep((_role: Role) => ({ last: null as Outcome | null }))

/** A copy in which something can be won, by one or by a team. */
export abstract class Trial extends Place {
  protected total = 0

  constructor(
    /** Whom the monsters are measured against, as long as they are there. */
    protected readonly rivals: readonly Hero[],
    copyId: number,
    protected readonly mission: CopyMissionTemplateInfo,
    options: Partial<PlaceOptions> = {},
  ) {
    super(rivals[0]!.role.world, { copyId, missionId: mission.id, seconds: mission.copyTime, ...options })
    this.fell.follow(fighter => {
      if (fighter instanceof Monster) this.lose(fighter)
    })
    this.gone.follow(hero => {
      if (!hero.player) return
      this.takeAlong(hero)
      const record = this.recordOf(hero)
      if (hero.hasLostLine) payBack(hero.role, record)
      const isWon = record.gains.length > 0 || this.hasWon(hero)
      const [stage, value] = [this.getStage(hero), this.getValue(hero)]
      const farewell = this.farewellTo(hero)
      outcomeOf(hero.role).last = { copyId, stage, value, record, isWon, farewell }
    })
  }

  /** What the result names: the mission from 1. */
  protected abstract getStage(hero: Hero): number
  protected abstract lose(monster: Monster): void

  /** On his way out he gets what he has earned and not touched. */
  protected takeAlong(_hero: Hero) {}

  /** What stands behind it in the result. */
  protected getValue(_hero: Hero) {
    return 0
  }

  /** Something that is none of his gains. */
  protected hasWon(_hero: Hero) {
    return false
  }

  /** What he reads who takes nothing along. */
  protected farewellTo(_hero: Hero) {
    return '挑战结束，未获得奖励'
  }

  protected get left() {
    return [...this.monsters.values()].filter(({ isDead }) => !isDead).length
  }

  override tellMonsters() {
    for (const { player } of this.company) player?.post(monstersReply, { left: this.left, total: this.total })
  }

  /** They are as strong as befits who came, times the factor. */
  protected call(monsterId: number, homes: readonly Readonly<Point>[], factor: number) {
    const row = findMonsterRow(monsterId)!
    for (const home of homes) {
      const monster = this.makeMonster(row, home, factor)
      this.addMonster(monster)
      this.showMonster(monster)
    }
  }

  protected makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    return new Monster(this, row, this.ground.nearestOpen(home), this.strengthFor(row, factor))
  }

  protected strengthFor(row: MonsterTemplateInfo, factor: number) {
    const present = this.company.filter(({ role }) => this.rivals.some(rival => rival.role === role))
    return measure(row, present.length > 0 ? present : this.rivals, factor)
  }

  /** It is his at once; the window that tells of it opens outside. */
  protected reward(hero: Hero, gifts: readonly Gift[]) {
    if (!hero.player) return
    const record = this.recordOf(hero)
    record.gains.push(...gifts)
    record.fee = null
    deliver(hero.role, gifts, { title: '副本奖励', text: '未能当场领取的副本奖励随信附上。' })
    // He may have come back to another place.
    this.world.done.tell(this.world.findPlayer(hero.id) ?? hero.player, 'copy', this.copyId, 1)
  }

  protected leadOut() {
    this.world.clock.after(GRACE, () => this.close())
  }
}

/** Whoever comes out of a copy learns how it ended, and what his boxes are like: with the copy, the client forgets it. */
export function tellOutcomes(world: World) {
  world.entered.follow(({ role }) => {
    outcomeOf(role).last = null
  })
  world.arrived.follow((player, zone) => {
    const outcome = outcomeOf(player.role)
    if (zone.copyId > 0 || !outcome.last) return
    const { copyId, stage, value, record, isWon, farewell } = outcome.last
    outcome.last = null
    const gains = record.gains.splice(0)
    if (!isWon) player.tip(farewell)
    else {
      const items = sumUp(gains).map(([templateId, count]) => ({ templateId: templateId!, count: count! }))
      player.post(copyResultReply, { copyId, result: filled(CopyResult, { stage, value, gains: items }) })
    }
    tellAwards(player)
  })
}
