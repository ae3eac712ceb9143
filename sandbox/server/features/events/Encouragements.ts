import { properties } from '../../../content/properties'
import { sendStrength } from '../../growth'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import type { World } from '../../World'
import type { Hero } from '../../world/Hero'

interface Slot {
  place: number
  level: number
  /** Percentage points that failed tries have added to the chance. */
  addRate: number
}

type Side = 1 | 2

const MAX_LEVEL = 5
const BASE_CHANCE = 50
const CHANCE_PER_FAILURE = 10

/** A role's present bonuses on attack, defence and life in percent, and the values to which they are applied. */
const bonusOf = perOwner((_role: Role) => ({ percents: [0, 0, 0], attack: 0, defence: 0, life: 0 }))

/** The bonus is a share of what the role had when it came, not of what it has with the bonus. */
export function addEncouragements(world: World) {
  world.temporaryStrengthSources.push(role => {
    const { percents, attack, defence, life } = bonusOf(role)
    const [more = 0, safer = 0, longer = 0] = percents
    if (more + safer + longer === 0) return []
    return properties({
      attack: Math.round((attack * more) / 100),
      defence: Math.round((defence * safer) / 100),
      life: Math.round((life * longer) / 100),
    })
  })
}

/** Bonuses that fighters buy in the war of clubs, for themselves or for their whole side. */
export class Encouragements {
  static readonly PERSONAL = 1
  /** Bonus of each level, in percent. */
  static readonly PERCENT_PER_LEVEL = 10

  private readonly personalSlots = new Map<Role, Slot[]>()
  private readonly sharedSlots: Record<Side, Slot[]> = { 1: makeSlots(), 2: makeSlots() }

  findOpenSlot(hero: Hero, side: Side, kind: number, place: number): Slot | undefined {
    const slots = kind === Encouragements.PERSONAL ? this.slotsOf(hero) : this.sharedSlots[side]
    const slot = slots[place - 1]
    return slot && slot.level < MAX_LEVEL ? slot : undefined
  }

  priceOf(kind: number) {
    return kind === Encouragements.PERSONAL ? 10 : 50
  }

  /** Each failure raises the chance of the next try. */
  tryToRaise(slot: Slot, luck: number) {
    const isRaised = luck * 100 < BASE_CHANCE + slot.addRate
    slot.addRate = isRaised ? 0 : slot.addRate + CHANCE_PER_FAILURE
    if (isRaised) slot.level++
    return isRaised
  }

  applyTo(heroes: readonly Hero[], side: Side) {
    for (const hero of heroes) {
      if (!hero.player) continue
      const gains = bonusOf(hero.role)
      if (gains.percents.every(percent => percent === 0)) {
        const { attack, defense, maxHP } = hero.role.self.properties
        Object.assign(gains, { attack, defence: defense, life: maxHP })
      }
      gains.percents = this.slotsOf(hero).map(
        ({ level }, i) => (level + this.sharedSlots[side][i].level) * Encouragements.PERCENT_PER_LEVEL,
      )
      sendStrength(hero.player)
    }
  }

  removeFrom({ role, player }: Hero) {
    const gains = bonusOf(role)
    if (!player || gains.percents.every(percent => percent === 0)) return
    gains.percents = [0, 0, 0]
    sendStrength(player)
  }

  describe(hero: Hero) {
    return {
      own: this.slotsOf(hero),
      clubs: ([1, 2] as const).map(warState => ({ warState, slots: this.sharedSlots[warState] })),
    }
  }

  private slotsOf({ role }: Hero) {
    const slots = this.personalSlots.get(role) ?? makeSlots()
    this.personalSlots.set(role, slots)
    return slots
  }
}

const makeSlots = (): Slot[] => [1, 2, 3].map(place => ({ place, level: 0, addRate: 0 }))
