import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { monsters } from '../../../content/ids'
import { around, cavePlaces } from '../../../content/places'
import type { Gift } from '../../Inventory'
import type { Hero } from '../../world/Hero'
import { GROUP_RADIUS, Trial } from './Trial'

const GUARD_COUNT = 3
/** Strength of the guards, compared with the boss. */
const GUARD_STRENGTH = 0.7

/** What differs between the copies with a boss. */
export interface BossPlan {
  bossId: number
  /** Strength of the monsters; 1 is a fair match for the players. */
  factor: number
  awardsOf(hero: Hero): readonly Gift[]
  /** The `stage` of the result. 1 by default. */
  stageOf?(hero: Hero): number
  /**
   * Called for each winner, before his client learns that no monster is left and leaves. `seconds` is the fight's
   * length.
   */
  onWon?(hero: Hero, seconds: number): void
}

/** A few guards, then a boss. The players win if they beat it within the mission's time. */
export class BossTrial extends Trial {
  private hasBossAppeared = false

  constructor(
    heroes: readonly Hero[],
    copyId: number,
    mission: CopyMissionTemplateInfo,
    private readonly plan: BossPlan,
  ) {
    super(heroes, copyId, mission)
    this.monsterCount = GUARD_COUNT + 1
    const guardPlaces = around(cavePlaces.ghostHall, GUARD_COUNT, GROUP_RADIUS)
    this.spawnMonsters(monsters.caveGhost.id, guardPlaces, plan.factor * GUARD_STRENGTH)
  }

  /** The `stage` of the result, see `CopyResult`. */
  protected getResultStage(hero: Hero) {
    return this.plan.stageOf?.(hero) ?? 1
  }

  override get isOver() {
    return this.monstersLeft === 0
  }

  /** The boss is counted before it appears. */
  protected override get monstersLeft() {
    return super.monstersLeft + (this.hasBossAppeared ? 0 : 1)
  }

  protected handleDeath() {
    const areGuardsBeaten = super.monstersLeft === 0
    if (areGuardsBeaten && !this.hasBossAppeared) this.spawnBoss()
    else if (this.isOver) this.rewardWinners()
    this.sendMonsterCounts()
  }

  private spawnBoss() {
    this.hasBossAppeared = true
    this.spawnMonsters(this.plan.bossId, [cavePlaces.golemBridge], this.plan.factor)
  }

  /** The heroes who get the awards. */
  protected get winners(): readonly Hero[] {
    return this.participants
  }

  private rewardWinners() {
    const seconds = this.mission.copyTime - this.timeLeft
    for (const hero of this.winners) {
      this.reward(hero, this.plan.awardsOf(hero))
      this.plan.onWon?.(hero, seconds)
    }
    this.closeSoon()
  }
}
