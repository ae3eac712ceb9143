import { clubWarCrystalReply } from '../../../../src/features/events/eventMessages'
import { buffStates } from '../../../content/ids'
import type { CopyInstance } from '../../world/CopyInstance'
import type { Hero } from '../../world/Hero'
import type { Plant } from '../../world/Plant'

/** More than there are fighters, so that the pile never runs out. */
const CRYSTAL_COUNT = 12

/**
 * The crystals of a club war. They lie in the middle of the map, and a fighter can carry one at a time. For each that is
 * brought home or lost, another one appears in the middle.
 */
export class WarCrystals {
  private readonly carriers = new Set<Hero>()

  constructor(
    private readonly war: CopyInstance,
    /** The plant that stands for all crystals in the middle. */
    private readonly pile: Plant,
    /** How long a fighter can carry a crystal, in seconds: until the war ends. */
    private readonly carryingTime: number,
  ) {}

  isCarriedBy(hero: Hero) {
    return this.carriers.has(hero)
  }

  giveTo(hero: Hero) {
    // Other plants have to grow again, but the next fighter can take a crystal at once.
    this.pile.setRipe(true)
    this.war.showPlant(this.pile)
    // On a slow connection an impatient player gathers again before he learns that he has a crystal.
    if (!this.isCarriedBy(hero)) {
      this.carriers.add(hero)
      hero.addBuff(buffStates.carrier, this.carryingTime, this.war.world.clock.now, hero)
    }
    this.sendCrystalsLeft()
  }

  /** Takes the crystal from a fighter who has fallen or left. */
  drop(hero: Hero) {
    if (!this.isCarriedBy(hero)) return
    hero.setSpeedFactor(1)
    this.handIn(hero)
  }

  /** Takes the crystal from a fighter who has brought it home. */
  handIn(hero: Hero) {
    this.carriers.delete(hero)
    hero.removeBuffs(buffStates.carrier)
    this.sendCrystalsLeft()
  }

  sendCrystalsLeft() {
    const left = CRYSTAL_COUNT - this.carriers.size
    for (const { player } of this.war.participants) {
      player?.post(clubWarCrystalReply, { collectId: this.pile.id, left })
    }
  }
}
