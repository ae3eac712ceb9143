import { properties } from '../../../content/properties'
import { sendStrength } from '../../growth'
import { keep } from '../../keep'
import type { Role } from '../../Role'
import type { World } from '../../World'
import type { Hero } from '../../world/Hero'

interface Slot {
  place: number
  level: number
  /** By how many percent failures have raised the chance. */
  addRate: number
}

type Side = 1 | 2

const MOST_LEVELS = 5
const BASE_RATE = 50
const CONSOLATION = 10

/** What a role has of it at the moment, in percent: attack, defence and life. */
const gainsOf = keep((_role: Role) => ({ percents: [0, 0, 0], attack: 0, defence: 0, life: 0 }))

/** As strong as he came, and so much stronger. */
export function addInspirations(world: World) {
  world.loans.push(role => {
    const { percents, attack, defence, life } = gainsOf(role)
    const [more = 0, safer = 0, longer = 0] = percents
    if (more + safer + longer === 0) return []
    return properties({
      attack: Math.round((attack * more) / 100),
      defence: Math.round((defence * safer) / 100),
      life: Math.round((life * longer) / 100),
    })
  })
}

/** In the war of clubs: everybody pays for himself, or for his whole side. */
export class Inspirations {
  static readonly PERSONAL = 1
  /** Of each level. */
  static readonly PERCENT = 10

  private readonly personal = new Map<Role, Slot[]>()
  private readonly shared: Record<Side, Slot[]> = { 1: makeSlots(), 2: makeSlots() }

  find(hero: Hero, side: Side, kind: number, place: number): Slot | undefined {
    const slots = kind === Inspirations.PERSONAL ? this.own(hero) : this.shared[side]
    const slot = slots[place - 1]
    return slot && slot.level < MOST_LEVELS ? slot : undefined
  }

  priceOf(kind: number) {
    return kind === Inspirations.PERSONAL ? 10 : 50
  }

  /** Each failure makes the next try likelier. */
  raise(slot: Slot, luck: number) {
    const isRaised = luck * 100 < BASE_RATE + slot.addRate
    slot.addRate = isRaised ? 0 : slot.addRate + CONSOLATION
    if (isRaised) slot.level++
    return isRaised
  }

  strengthen(heroes: readonly Hero[], side: Side) {
    for (const hero of heroes) {
      if (!hero.player) continue
      const gains = gainsOf(hero.role)
      if (gains.percents.every(percent => percent === 0)) {
        const { attack, defense, maxHP } = hero.role.self.properties
        Object.assign(gains, { attack, defence: defense, life: maxHP })
      }
      gains.percents = this.own(hero).map(
        ({ level }, i) => (level + this.shared[side][i]!.level) * Inspirations.PERCENT,
      )
      sendStrength(hero.player)
    }
  }

  end({ role, player }: Hero) {
    const gains = gainsOf(role)
    if (!player || gains.percents.every(percent => percent === 0)) return
    gains.percents = [0, 0, 0]
    sendStrength(player)
  }

  describe(hero: Hero) {
    return {
      own: this.own(hero),
      clubs: ([1, 2] as const).map(warState => ({ warState, slots: this.shared[warState] })),
    }
  }

  private own({ role }: Hero) {
    const slots = this.personal.get(role) ?? makeSlots()
    this.personal.set(role, slots)
    return slots
  }
}

const makeSlots = (): Slot[] => [1, 2, 3].map(place => ({ place, level: 0, addRate: 0 }))
