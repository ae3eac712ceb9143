import { LevelType } from '../../../../src/data/LevelType'
import { HomeJinjieTemplateInfo } from '../../../../src/data/templates/HomeJinjieTemplateList'
import { HomePetTemplateInfo, HomePetTemplateList } from '../../../../src/data/templates/HomePetTemplateList'
import { HomeTemplateInfo, HomeTemplateList } from '../../../../src/data/templates/HomeTemplateList'
import { SeedTemplateInfo } from '../../../../src/data/templates/SeedTemplateList'
import { HomeFriendInfo, STEAL_TIME } from '../../../../src/features/home/HomeFriendInfo'
import { HomeRecord } from '../../../../src/features/home/homeRecords'
import { filled } from '../../../../src/net/wire'
import { seeds } from '../../../content/crops'
import { DAY } from '../../Clock'
import type { Gift } from '../../Inventory'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'

/** A thief gets the harvest of the main crop, divided by this number. */
const LOOT_DIVISOR = 20

/** The daily limits for a garden. The client has the same ones. */
export const limits = new HomeTemplateList()
/** The daily limits for help with a neighbour's pet. The client has the same ones. */
export const petLimits = new HomePetTemplateList()

const levelRows = rowsOf(HomeTemplateInfo)
const petRows = rowsOf(HomePetTemplateInfo)
const seedTypes = new Map(rowsOf(SeedTemplateInfo).map(row => [row.type, row]))

/** Counts for the daily limits. */
class DailyCounts {
  plantings = 0
  hunts = 0
  /** Meals that friends have given to this garden's pet. */
  petMeals = 0

  // What this garden's owner has done in the gardens of his neighbours
  waterings = 0
  thefts = 0
  /** The neighbours whose egg the owner has stroked. */
  readonly stroked = new Set<Role>()
  /** The neighbours whose pet the owner has fed. */
  readonly fed = new Set<Role>()
}

/** A role's garden with its pet. Times are in seconds. */
export class Garden {
  experience = 0
  /** The quality of the soil. */
  soil = 1
  /** The kind of seed that was sown, or 0 if nothing grows. */
  seedId = 0
  /**
   * When the crop was sown. Watering it or paying diamonds moves this time into the past, so that the crop ripens
   * earlier.
   */
  seedTime = 0
  /** When the crop was last watered. */
  waterTime = 0
  /** Number of thefts from the present crop. */
  theftsFromCrop = 0
  private stolenCount = 0
  /** Harvested things, by item id. They pay for better soil. */
  readonly store = new Map<number, number>()
  /** When the owner last robbed each neighbour. */
  private readonly theftTimes = new Map<Role, number>()

  /** How often the egg was stroked. */
  strokes = 0
  /** When the owner last stroked the egg. */
  strokedAt = 0
  petExperience = 0
  hunt: { type: number; endsAt: number; prey: Gift } | null = null
  today = new DailyCounts()

  /** When the owner last logged in. */
  ownerOnlineSince = 0

  constructor(readonly role: Role) {}

  // ---- the field

  get level() {
    return (levelRows.find(({ maxExp }) => maxExp > this.experience) ?? levelRows.at(-1)!).level
  }

  /** Returns how much experience the garden has gained: none after its last level. */
  grow(experience: number) {
    const gained = Math.min(experience, levelRows.at(-1)!.maxExp - this.experience)
    this.experience += gained
    return gained
  }

  get plotCount() {
    return levelRows[this.level - 1].landAmount
  }

  get seed() {
    return seeds.find(({ id }) => id === this.seedId)
  }

  get seedType() {
    return this.seed && seedTypes.get(this.seed.type)
  }

  /** Seconds until the crop is ripe. Infinite if nothing grows. */
  get secondsToRipe() {
    const { seed } = this
    return seed ? Math.max(0, this.seedTime + seed.ripeTime - this.now) : Number.POSITIVE_INFINITY
  }

  /** Seconds since the crop became ripe; negative before that. */
  get secondsSinceRipe() {
    const { seed } = this
    return seed ? this.now - this.seedTime - seed.ripeTime : Number.NEGATIVE_INFINITY
  }

  /** Seconds since the crop dried out; negative if it needs no water. */
  get secondsSinceDry() {
    const { seedType } = this
    const isGrowing = seedType !== undefined && this.secondsSinceRipe < 0
    return isGrowing ? this.now - this.waterTime - seedType.waterTime : Number.NEGATIVE_INFINITY
  }

  sow(seedId: number) {
    this.seedId = seedId
    this.seedTime = this.waterTime = this.now
    this.theftsFromCrop = this.stolenCount = 0
  }

  water() {
    this.waterTime = this.now
    this.seedTime -= this.seedType!.waterRedueTime
  }

  clearField() {
    this.seedId = this.theftsFromCrop = this.stolenCount = 0
  }

  /** The present harvest: the main crop without what was stolen, and the side crop. */
  get yields() {
    const { main, side } = this.seed!
    const [mainId, , mainPerPlot] = main
    const [sideId, , sidePerPlot] = side
    return [
      [mainId, this.countYield(mainPerPlot) - this.stolenCount],
      [sideId, this.countYield(sidePerPlot)],
    ] as const
  }

  private countYield(countPerPlot: number) {
    const { mulriple: percent } = rowsOf(HomeJinjieTemplateInfo).find(({ quality }) => quality === this.soil)!
    return Math.floor((countPerPlot * this.plotCount * percent) / 100)
  }

  // ---- thefts

  /** What a neighbour gets when he steals from the crop. */
  get loot(): Gift {
    const [id, , countPerPlot] = this.seed!.main
    return [id, Math.floor(this.countYield(countPerPlot) / LOOT_DIVISOR)]
  }

  /** Removes the loot from the crop. */
  loseLoot() {
    const [, count] = this.loot
    this.stolenCount += count
    this.theftsFromCrop++
  }

  /** The neighbours whom the owner cannot rob again yet, and when he robbed them. */
  private listRecentThefts() {
    return [...this.theftTimes].filter(([, time]) => this.now - time <= STEAL_TIME)
  }

  hasRecentlyRobbed(neighbour: Role) {
    return this.listRecentThefts().some(([role]) => role === neighbour)
  }

  noteTheftFrom(neighbour: Role) {
    this.theftTimes.set(neighbour, this.now)
  }

  // ---- the pet

  get isPetHatched() {
    return this.strokes >= limits.MAX_CARESS_COUNT
  }

  /** Number of meals until the pet is fully grown. */
  get petHunger() {
    return Math.max(0, petRows.at(-1)!.minExp - this.petExperience)
  }

  feedPet(meals: number) {
    this.petExperience += Math.min(meals, this.petHunger)
  }

  get pet() {
    return this.isPetHatched ? petRows.findLast(({ minExp }) => minExp <= this.petExperience) : undefined
  }

  /** Whether the owner can stroke his egg: once a day, counted from the hour at which the server was opened. */
  get canStroke() {
    const { openTime } = this.role.world
    const dayOf = (seconds: number) => Math.floor((seconds - openTime) / DAY)
    return dayOf(this.now) > dayOf(this.strokedAt)
  }

  /** Resets the daily limits. */
  resetDailyCounts() {
    this.today = new DailyCounts()
  }

  // ---- records for the client

  describe() {
    const { today, hunt } = this
    return filled(HomeRecord, {
      ...this.commonFields,
      items: [...this.store],
      steals: this.listRecentThefts().map(([{ id }, time]) => [id, time]),
      plantCount: today.plantings,
      helpCount: today.waterings,
      stealCount: today.thefts,
      helpCaressNum: today.stroked.size,
      caressed: [...today.stroked].map(({ id }) => id),
      fed: [...today.fed].map(({ id }) => id),
      huntType: hunt?.type ?? 0,
      huntTime: hunt?.endsAt ?? 0,
      huntCount: today.hunts,
    })
  }

  describeToNeighbours() {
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

  /** The fields that `HomeRecord` and `HomeFriendInfo` have in common. */
  private get commonFields() {
    const { seedId, seedTime, waterTime, today } = this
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
      helpFeed: today.fed.size,
      ohterHelpFeedCount: today.petMeals,
    }
  }

  private get now() {
    return this.role.world.clock.seconds
  }
}

export const gardenOf = perOwner((role: Role) => new Garden(role))

export function hasGarden({ self }: Role) {
  return self.level >= LevelType.homeLevel
}
