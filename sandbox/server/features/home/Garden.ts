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
import { keep } from '../../keep'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'

/** Of a crop, for each thief. */
const LOOT = 20

/** They say how often something can be done, to the client as well. */
export const limits = new HomeTemplateList()
export const petLimits = new HomePetTemplateList()

const levels = rowsOf(HomeTemplateInfo)
const pets = rowsOf(HomePetTemplateInfo)
const kinds = new Map(rowsOf(SeedTemplateInfo).map(row => [row.type, row]))

/** What today's visits were, and what is forgotten at midnight. */
class Day {
  plantings = 0
  waterings = 0
  thefts = 0
  hunts = 0
  /** Whose eggs and pets he has been good to. */
  readonly stroked = new Set<Role>()
  readonly fed = new Set<Role>()
  /** By friends. */
  petMeals = 0
}

/** A role's garden with its pet. Times are in seconds. */
export class Garden {
  experience = 0
  soil = 1
  seedId = 0
  seedTime = 0
  waterTime = 0
  /** Of what grows now. */
  thefts = 0
  private stolen = 0
  /** What was harvested, by item; better soil is paid from it. */
  readonly store = new Map<number, number>()
  private readonly loots = new Map<Role, number>()

  strokes = 0
  strokedAt = 0
  petExperience = 0
  hunt: { type: number; endsAt: number; prey: Gift } | null = null
  day = new Day()

  /** When the owner came last. */
  ownerSince = 0

  constructor(readonly role: Role) {}

  // ---- the field

  get level() {
    return (levels.find(({ maxExp }) => maxExp > this.experience) ?? levels.at(-1)!).level
  }

  get lands() {
    return levels[this.level - 1]!.landAmount
  }

  get seed() {
    return seeds.find(({ id }) => id === this.seedId)
  }

  get kind() {
    return this.seed && kinds.get(this.seed.type)
  }

  /** Until it is ripe; nothing is far from that where nothing grows. */
  get secondsToRipe() {
    const { seed } = this
    return seed ? Math.max(0, this.seedTime + seed.ripeTime - this.now) : Number.POSITIVE_INFINITY
  }

  /** For how long it has been ripe; below 0 it is not. */
  get ripeSince() {
    const { seed } = this
    return seed ? this.now - this.seedTime - seed.ripeTime : Number.NEGATIVE_INFINITY
  }

  /** For how long it has wanted water; what is ripe wants none. */
  get drySince() {
    const { kind } = this
    return kind && this.ripeSince < 0 ? this.now - this.waterTime - kind.waterTime : Number.NEGATIVE_INFINITY
  }

  sow(seedId: number) {
    this.seedId = seedId
    this.seedTime = this.waterTime = this.now
    this.thefts = this.stolen = 0
  }

  water() {
    this.waterTime = this.now
    this.seedTime -= this.kind!.waterRedueTime
  }

  /** What stands there: the crop without what was stolen, and what grew beside it. */
  get yields() {
    const { main, side } = this.seed!
    return [
      [main[0], this.grow(main[2]) - this.stolen],
      [side[0], this.grow(side[2])],
    ] as const
  }

  /** What a thief gets. */
  get loot(): Gift {
    const { main } = this.seed!
    return [main[0], Math.floor(this.grow(main[2]) / LOOT)]
  }

  rob() {
    this.stolen += this.loot[1]!
    this.thefts++
  }

  /** At whose crop he picked within the last hours, and when: nobody suffers that twice so soon. */
  recentLoots() {
    for (const [host, time] of this.loots) if (this.now - time > STEAL_TIME) this.loots.delete(host)
    return this.loots
  }

  clear() {
    this.seedId = this.thefts = this.stolen = 0
  }

  // ---- the pet

  get isAwake() {
    return this.strokes >= limits.MAX_CARESS_COUNT
  }

  /** By how many more meals it still grows. */
  get petHunger() {
    return Math.max(0, pets.at(-1)!.minExp - this.petExperience)
  }

  get pet() {
    return this.isAwake ? pets.findLast(({ minExp }) => minExp <= this.petExperience) : undefined
  }

  /** His days begin at the hour at which the server opened. */
  get canStroke() {
    const { openTime } = this.role.world
    const dayOf = (seconds: number) => Math.floor((seconds - openTime) / 86400)
    return dayOf(this.now) > dayOf(this.strokedAt)
  }

  // ---- as it is told

  describe() {
    const { day, hunt } = this
    return filled(HomeRecord, {
      ...this.common,
      items: [...this.store],
      steals: [...this.recentLoots()].map(([{ id }, time]) => [id, time]),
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
    return filled(HomeFriendInfo, { ...this.common, userId: id, nick, career, stealCount: this.thefts })
  }

  private get common() {
    const { seedId, seedTime, waterTime, day } = this
    return {
      homeLevel: this.level,
      homeExp: this.experience,
      landAmount: this.lands,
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

  private grow(aLand: number) {
    const soil = rowsOf(HomeJinjieTemplateInfo).find(({ quality }) => quality === this.soil)!
    return Math.floor((aLand * this.lands * soil.mulriple) / 100)
  }

  private get now() {
    return this.role.world.clock.seconds
  }
}

export const gardenOf = keep((role: Role) => new Garden(role))

export function hasGarden({ self }: Role) {
  return self.level >= LevelType.homeLevel
}
