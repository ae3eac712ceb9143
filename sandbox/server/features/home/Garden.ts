import { LevelType } from '../../../../src/data/LevelType'
import { HomeJinjieTemplateInfo } from '../../../../src/data/templates/HomeJinjieTemplateList'
import { HomePetTemplateInfo, HomePetTemplateList } from '../../../../src/data/templates/HomePetTemplateList'
import { HomeTemplateInfo, HomeTemplateList } from '../../../../src/data/templates/HomeTemplateList'
import { SeedTemplateInfo } from '../../../../src/data/templates/SeedTemplateList'
import { HomeFriendInfo, STEAL_TIME } from '../../../../src/features/home/HomeFriendInfo'
import { HomeRecord } from '../../../../src/features/home/homeRecords'
import { filled } from '../../../../src/net/wire'
import { seeds } from '../../../content/crops'
import type { Gift } from '../../Inventory'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'

/** A thief gets the crop divided by this number. */
const LOOT_DIVISOR = 20

/** Daily limits. The client has the same ones. */
export const limits = new HomeTemplateList()
export const petLimits = new HomePetTemplateList()

const levels = rowsOf(HomeTemplateInfo)
const pets = rowsOf(HomePetTemplateInfo)
const kindRows = new Map(rowsOf(SeedTemplateInfo).map(row => [row.type, row]))

/** What the owner has done today, as far as it is forgotten at midnight. */
class Day {
  plantings = 0
  waterings = 0
  thefts = 0
  hunts = 0
  /** The neighbours whose egg the owner has stroked, and whose pet he has fed. */
  readonly stroked = new Set<Role>()
  readonly fed = new Set<Role>()
  /** Meals that friends have given to this garden's pet. */
  petMeals = 0
}

/** A role's garden with its pet. Times are in seconds. */
export class Garden {
  experience = 0
  soil = 1
  seedId = 0
  seedTime = 0
  waterTime = 0
  /** Number of thefts from the present crop. */
  theftsFromCrop = 0
  private stolen = 0
  /** Harvested things, by item id. They pay for better soil. */
  readonly store = new Map<number, number>()
  private readonly theftTimes = new Map<Role, number>()

  strokes = 0
  strokedAt = 0
  petExperience = 0
  hunt: { type: number; endsAt: number; prey: Gift } | null = null
  day = new Day()

  /** When the owner came online last. */
  ownerSince = 0

  constructor(readonly role: Role) {}

  // ---- the field

  get level() {
    return (levels.find(({ maxExp }) => maxExp > this.experience) ?? levels.at(-1)!).level
  }

  get plotCount() {
    return levels[this.level - 1].landAmount
  }

  get seed() {
    return seeds.find(({ id }) => id === this.seedId)
  }

  get kind() {
    return this.seed && kindRows.get(this.seed.type)
  }

  /** Infinite if nothing grows. */
  get secondsToRipe() {
    const { seed } = this
    return seed ? Math.max(0, this.seedTime + seed.ripeTime - this.now) : Number.POSITIVE_INFINITY
  }

  /** Seconds since the crop became ripe; negative before that. */
  get secondsSinceRipe() {
    const { seed } = this
    return seed ? this.now - this.seedTime - seed.ripeTime : Number.NEGATIVE_INFINITY
  }

  /** Seconds since the crop needs water; negative if it needs none. */
  get secondsSinceDry() {
    const { kind } = this
    return kind && this.secondsSinceRipe < 0
      ? this.now - this.waterTime - kind.waterTime
      : Number.NEGATIVE_INFINITY
  }

  sow(seedId: number) {
    this.seedId = seedId
    this.seedTime = this.waterTime = this.now
    this.theftsFromCrop = this.stolen = 0
  }

  water() {
    this.waterTime = this.now
    this.seedTime -= this.kind!.waterRedueTime
  }

  /** The present harvest: the main crop without what was stolen, and the side crop. */
  get yields() {
    const { main, side } = this.seed!
    return [
      [main[0], this.countYield(main[2]) - this.stolen],
      [side[0], this.countYield(side[2])],
    ] as const
  }

  get loot(): Gift {
    const { main } = this.seed!
    return [main[0], Math.floor(this.countYield(main[2]) / LOOT_DIVISOR)]
  }

  rob() {
    this.stolen += this.loot[1]
    this.theftsFromCrop++
  }

  /**
   * The owners from whom this role has stolen within the last hours, with the time. It cannot rob them again so soon.
   */
  recentThefts() {
    for (const [host, time] of this.theftTimes) if (this.now - time > STEAL_TIME) this.theftTimes.delete(host)
    return this.theftTimes
  }

  clearField() {
    this.seedId = this.theftsFromCrop = this.stolen = 0
  }

  // ---- the pet

  get isAwake() {
    return this.strokes >= limits.MAX_CARESS_COUNT
  }

  /** Number of meals until the pet is fully grown. */
  get petHunger() {
    return Math.max(0, pets.at(-1)!.minExp - this.petExperience)
  }

  get pet() {
    return this.isAwake ? pets.findLast(({ minExp }) => minExp <= this.petExperience) : undefined
  }

  /** Once a day. Here a day begins at the hour at which the server was opened. */
  get canStroke() {
    const { openTime } = this.role.world
    const dayOf = (seconds: number) => Math.floor((seconds - openTime) / 86400)
    return dayOf(this.now) > dayOf(this.strokedAt)
  }

  // ---- records for the client

  describe() {
    const { day, hunt } = this
    return filled(HomeRecord, {
      ...this.commonFields,
      items: [...this.store],
      steals: [...this.recentThefts()].map(([{ id }, time]) => [id, time]),
      plantCount: day.plantings,
      helpCount: day.waterings,
      stealCount: day.thefts,
      helpCaressNum: day.stroked.size,
      caressed: [...day.stroked].map(({ id }) => id),
      fed: [...day.fed].map(({ id }) => id),
      huntType: hunt?.type ?? 0,
      huntTime: hunt?.endsAt ?? 0,
      huntCount: day.hunts,
    })
  }

  describeToOthers() {
    const { id, self } = this.role
    const { nick, career } = self
    return filled(HomeFriendInfo, {
      ...this.commonFields,
      userId: id,
      nick,
      career,
      stealCount: this.theftsFromCrop,
    })
  }

  private get commonFields() {
    const { seedId, seedTime, waterTime, day } = this
    return {
      homeLevel: this.level,
      homeExp: this.experience,
      landAmount: this.plotCount,
      landQuality: this.soil,
      seedId,
      seedTime,
      waterTime,
      caressTime: this.strokedAt,
      caressNum: this.strokes,
      homePet: this.pet?.level ?? 0,
      feedNum: this.petExperience,
      helpFeed: day.fed.size,
      ohterHelpFeedCount: day.petMeals,
    }
  }

  endDay() {
    this.day = new Day()
  }

  private countYield(aLand: number) {
    const soil = rowsOf(HomeJinjieTemplateInfo).find(({ quality }) => quality === this.soil)!
    return Math.floor((aLand * this.plotCount * soil.mulriple) / 100)
  }

  private get now() {
    return this.role.world.clock.seconds
  }
}

export const gardenOf = perOwner((role: Role) => new Garden(role))

export function hasGarden({ self }: Role) {
  return self.level >= LevelType.homeLevel
}
