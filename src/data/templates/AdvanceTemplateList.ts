import { assert } from '../../core/assert'
import type { ByteArray } from '../../net/ByteArray'
import { i16, i32, list, record, scaled, str, u8, u32, wireRecord } from '../../net/wire'
import { itemList, propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

const STARS_PER_STAGE = 5

/** A star of a companion: the properties that it gives, and the items that it costs. */
export class AdvanceStarInfo extends wireRecord({
  /** The place of the star among all stars of the companion, from 1 on. */
  starIndex: i16,
  baseAttrs: propertyList,
  needItems: itemList,
}) {
  parentStage?: AdvanceStageInfo
}

/** A stage of a companion: five stars, which share a name, a look and the limits for pills. */
export class AdvanceStageInfo extends wireRecord({
  /** The potential pill that the companion can eat at this stage, and how many of them. */
  qianNengId: i32,
  qianNengMax: u32,
  /** The growth pill that the companion can eat at this stage, and how many of them. */
  wuxingId: i32,
  wuxingMax: u32,
  /** The companion's look: a figure, or an effect for companions that have no figure. */
  figureId: i32,
  name: str,
  quality: u8, // unused
  stars: list(i16, record(AdvanceStarInfo)),
}) {
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    for (const star of this.stars) star.parentStage = this
    return this
  }

  /** The place of the stage among the companion's stages, from 1 on; 0 for a stage without stars. */
  get stage() {
    return Math.ceil((this.stars[0]?.starIndex ?? 0) / STARS_PER_STAGE)
  }

  getStarInfo(star: number) {
    return this.stars.find(info => info.starIndex === star)
  }
}

/** A companion (mount, pet, wings or the like) with all its stages. */
export class AdvanceTypeTemplate extends wireRecord({
  type: u8,
  discount: scaled(i32, 100), // unused
  stages: list(i16, record(AdvanceStageInfo)),
}) {
  get maxStages() {
    return Math.max(0, ...this.stages.map(info => info.stage))
  }

  getStage(stage: number) {
    return this.stages.findLast(info => info.stage === stage)
  }
}

/**
 * The seven companions and their upgrades by stages and stars. A `type` is the companion's style in `CommonStaticType`.
 */
export class AdvanceTemplateList extends TemplateList {
  private readonly list = new Map<number, AdvanceTypeTemplate>()
  private readonly starsByType = new Map<number, Map<number, AdvanceStarInfo>>()

  override parseItem() {
    const info = new AdvanceTypeTemplate().readFrom(this._data)
    this.list.set(info.type, info)
    for (const { stars } of info.stages) {
      for (const star of stars) this.addStarInfo(info.type, star)
    }
  }

  addStarInfo(type: number, star: AdvanceStarInfo) {
    const stars = this.starsByType.get(type) ?? new Map<number, AdvanceStarInfo>()
    this.starsByType.set(type, stars.set(star.starIndex, star))
  }

  getInfoByType(type: number) {
    return this.list.get(type)
  }

  getStageInfo(type: number, starIndex: number) {
    return assert(
      this.list.get(type)?.getStage(this.getStageByStar(starIndex)),
      `#进阶数据不存在, type:${type}, startIndex:${starIndex}`,
    )
  }

  getStarInfo(type: number, starIndex: number) {
    return this.starsByType.get(type)?.get(starIndex)
  }

  getMaxStage(type: number) {
    return this.list.get(type)?.maxStages ?? 0
  }

  /** The stage to which a star belongs, from 1 on. */
  getStageByStar(star: number) {
    return Math.ceil(star / STARS_PER_STAGE)
  }

  /** How many stars a companion has at the end of a stage, with those of all stages before it. */
  getTotalStarByStage(stage: number) {
    return stage * STARS_PER_STAGE
  }

  /** How many stars a companion with `starCount` stars has in its current stage: 1 to 5, or 0 without any star. */
  getCurrentStar(starCount: number) {
    return starCount > 0 ? ((starCount - 1) % STARS_PER_STAGE) + 1 : 0
  }

  /** How many stars a stage has, which is the same for all stages. */
  getCurTotalStar(_stage: number) {
    return STARS_PER_STAGE
  }
}
