import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { monsters } from '../../../content/ids'
import { around, cavePlaces } from '../../../content/places'
import type { Gift } from '../../Inventory'
import type { Hero } from '../../world/Hero'
import { Trial } from './Trial'

const GUARDS = 3
/** They bear less than in the open: the boss is what one came for. */
const GUARD_SHARE = 0.7

export interface BossPlan {
  bossId: number
  /** How much stronger than one who befits the player. */
  factor: number
  awardsOf(hero: Hero): readonly Gift[]
  /** What the result names; the mission from 1 where nothing else is said. */
  stageOf?(hero: Hero): number
  /** Before the client hears that nobody is left, and goes. */
  won?(hero: Hero, seconds: number): void
}

/** Some guards, then the boss. Who beats him within the time of the mission has won. */
export class BossTrial extends Trial {
  private isBossThere = false

  constructor(
    heroes: readonly Hero[],
    copyId: number,
    mission: CopyMissionTemplateInfo,
    private readonly plan: BossPlan,
  ) {
    super(heroes, copyId, mission)
    this.total = GUARDS + 1
    this.call(monsters.caveGhost.id, around(cavePlaces.ghostHall, GUARDS, 110), plan.factor * GUARD_SHARE)
  }

  protected getStage(hero: Hero) {
    return this.plan.stageOf?.(hero) ?? 1
  }

  override get isOver() {
    return this.left === 0
  }

  /** The boss counts before he comes. */
  protected override get left() {
    return super.left + (this.isBossThere ? 0 : 1)
  }

  protected lose() {
    if (super.left === 0 && !this.isBossThere) {
      this.isBossThere = true
      this.call(this.plan.bossId, [cavePlaces.golemBridge], this.plan.factor)
    } else if (this.left === 0) this.win()
    this.tellMonsters()
  }

  /** Who is paid for it. */
  protected get winners(): readonly Hero[] {
    return this.company
  }

  private win() {
    for (const hero of this.winners) {
      this.reward(hero, this.plan.awardsOf(hero))
      this.plan.won?.(hero, this.mission.copyTime - this.timeLeft)
    }
    this.leadOut()
  }
}
