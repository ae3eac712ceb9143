import { properties } from '../../../content/properties'
import { updateAndSendStrength } from '../../growth'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import type { World } from '../../World'
import type { Hero } from '../../world/Hero'

/** A bonus to one property, as the client reads it. Fighters buy its levels. */
interface Slot {
  /** The property that the bonus raises: 1 is the attack, 2 the defence, 3 the HP. */
  place: number
  level: number
  /** The percentage points by which failed tries have raised the chance of the next one. */
  addRate: number
}

type Side = 1 | 2

const MAX_LEVEL = 5
/** The price of one try to raise a bonus of the player or of his whole side, in diamonds. */
const PERSONAL_BONUS_PRICE = 10
const SHARED_BONUS_PRICE = 50
// The chance that a try succeeds, in percent
const BASE_SUCCESS_CHANCE = 50
const CHANCE_GAIN_PER_FAILURE = 10

interface Bonus {
  /** The role's attack, defence and HP without the bonus. */
  baseValues: readonly number[]
  /** The bonuses to attack, defence and HP, in percent. */
  percents: readonly number[]
}

/** The bonuses that a role has in the present club war, or null. */
const bonusOf = perOwner((_role: Role) => ({ current: null as Bonus | null }))

/** Adds the bonuses that roles have bought to their properties. */
export function addEncouragements(world: World) {
  world.temporaryStrengthSources.push(role => {
    const bonus = bonusOf(role).current
    if (!bonus) return []
    const [attack, defence, life] = bonus.baseValues.map((value, i) => (value * bonus.percents[i]) / 100)
    return properties({ attack, defence, life })
  })
}

/** Bonuses that fighters buy in the war of clubs, for themselves or for their whole side. */
export class Encouragements {
  /** The `kind` of a bonus for the buyer alone. Other bonuses are for his whole side. */
  static readonly PERSONAL_KIND = 1
  /** Bonus of each level, in percent. */
  static readonly PERCENT_PER_LEVEL = 10

  private readonly personalSlots = new Map<Role, Slot[]>()
  private readonly sharedSlots: Record<Side, Slot[]> = { 1: makeSlots(), 2: makeSlots() }

  /** The hero's own slot for a property (see `Slot.place`) or that of his side. Undefined if it is at its maximum. */
  findOpenSlot(hero: Hero, side: Side, kind: number, property: number): Slot | undefined {
    const slots = kind === Encouragements.PERSONAL_KIND ? this.slotsOf(hero) : this.sharedSlots[side]
    return slots.find(slot => slot.place === property && slot.level < MAX_LEVEL)
  }

  priceOf(kind: number) {
    return kind === Encouragements.PERSONAL_KIND ? PERSONAL_BONUS_PRICE : SHARED_BONUS_PRICE
  }

  /** Each failure raises the chance of the next try. `luck` is a random number from 0 to 1. */
  tryToRaise(slot: Slot, luck: number) {
    const isRaised = luck * 100 < BASE_SUCCESS_CHANCE + slot.addRate
    slot.addRate = isRaised ? 0 : slot.addRate + CHANCE_GAIN_PER_FAILURE
    if (isRaised) slot.level++
    return isRaised
  }

  /** Gives the fighters of a side the bonuses that they and their side have now. */
  applyTo(heroes: readonly Hero[], side: Side) {
    for (const hero of heroes) {
      if (!hero.player) continue
      const percents = this.listPercents(hero, side)
      const bonus = bonusOf(hero.role)
      // The role's properties include its present bonus, so the base values are only read before the first one.
      const { attack, defense, maxHP } = hero.role.self.properties
      const baseValues = bonus.current?.baseValues ?? [attack, defense, maxHP]
      bonus.current = percents.some(percent => percent > 0) ? { baseValues, percents } : null
      updateAndSendStrength(hero.player)
    }
  }

  removeFrom({ role, player }: Hero) {
    const bonus = bonusOf(role)
    if (!player || !bonus.current) return
    bonus.current = null
    updateAndSendStrength(player)
  }

  describeSlots(hero: Hero) {
    return {
      own: this.slotsOf(hero),
      clubs: ([1, 2] as const).map(warState => ({ warState, slots: this.sharedSlots[warState] })),
    }
  }

  /** The hero's own bonuses and those of his side, added up. */
  private listPercents(hero: Hero, side: Side) {
    const sharedSlots = this.sharedSlots[side]
    return this.slotsOf(hero).map(
      ({ level }, i) => (level + sharedSlots[i].level) * Encouragements.PERCENT_PER_LEVEL,
    )
  }

  private slotsOf({ role }: Hero) {
    const slots = this.personalSlots.get(role) ?? makeSlots()
    this.personalSlots.set(role, slots)
    return slots
  }
}

const makeSlots = (): Slot[] => [1, 2, 3].map(place => ({ place, level: 0, addRate: 0 }))
