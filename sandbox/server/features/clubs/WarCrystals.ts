import { clubWarCrystalReply } from '../../../../src/features/events/eventMessages'
import { buffStates } from '../../../content/ids'
import type { CopyInstance } from '../../world/CopyInstance'
import type { Hero } from '../../world/Hero'
import type { Plant } from '../../world/Plant'

const CRYSTAL_COUNT = 12

/** The crystals of a club war. They lie in the middle of the map, and a fighter can carry one at a time. */
export class WarCrystals {
  private readonly carriers = new Set<Hero>()
  private crystalsInPile = CRYSTAL_COUNT

  constructor(
    private readonly war: CopyInstance,
    /** The plant that stands for all crystals in the middle. It disappears with the last of them. */
    private readonly pile: Plant,
    /** How long a fighter can carry a crystal, in seconds: until the war ends. */
    private readonly carryingTime: number,
  ) {}

  isCarriedBy(hero: Hero) {
    return this.carriers.has(hero)
  }

  giveTo(hero: Hero) {
    if (this.isCarriedBy(hero) || this.crystalsInPile === 0) return
    this.carriers.add(hero)
    this.crystalsInPile--
    hero.addBuff(buffStates.carrier, this.carryingTime, this.war.world.clock.now, hero)
    if (this.crystalsInPile === 0) this.war.plants.delete(this.pile.id)
    this.sendCrystalsLeft()
  }

  /** Takes the crystal from a fighter who has fallen or left, and puts it back in the middle. */
  drop(hero: Hero) {
    if (!this.carriers.delete(hero)) return
    hero.removeBuffs(buffStates.carrier)
    hero.setSpeedFactor(1)
    this.crystalsInPile++
    this.war.addPlant(this.pile)
    this.pile.isRipe = true
    this.war.showPlant(this.pile)
    this.sendCrystalsLeft()
  }

  /** Takes the crystal from a fighter who has brought it home. */
  handIn(hero: Hero) {
    this.carriers.delete(hero)
    hero.removeBuffs(buffStates.carrier)
  }

  sendCrystalsLeft() {
    for (const { player } of this.war.participants) {
      player?.post(clubWarCrystalReply, { collectId: this.pile.id, left: this.crystalsInPile })
    }
  }
}
