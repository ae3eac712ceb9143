import { assert } from '../../core/assert'
import type { ByteArray } from '../../net/ByteArray'
import { i16, i32, list, mapped, record, str, u8, u32, wireRecord } from '../../net/wire'
import { itemList, propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

const STARS_PER_STAGE = 5

/** In hundredths on the wire. */
const hundredths = mapped(
  i32,
  value => value / 100,
  value => Math.round(value * 100),
)

/** One star of an advance type: what it gives and what reaching it costs. */
export class AdvanceStarInfo extends wireRecord({
  /** Counted over the whole type. */
  starIndex: i16,
  baseAttrs: propertyList,
  needItems: itemList,
}) {
  parentStage?: AdvanceStageInfo
}

/** Five stars that share a look, a name and pills. */
export class AdvanceStageInfo extends wireRecord({
  qianNengId: i32,
  qianNengMax: u32,
  wuxingId: i32,
  wuxingMax: u32,
  /** An effect for the types that are no figure. */
  figureId: i32,
  name: str,
  quality: u8,
  stars: list(i16, record(AdvanceStarInfo)),
}) {
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    for (const star of this.stars) star.parentStage = this
    return this
  }

  /** 0 for one without a star, which nobody can reach. */
  get stage() {
    return Math.ceil((this.stars[0]?.starIndex ?? 0) / STARS_PER_STAGE)
  }

  getStarInfo(star: number) {
    return this.stars.find(info => info.starIndex === star)
  }
}

/** A mount, a wing and the like on its whole way up. */
export class AdvanceTypeTemplate extends wireRecord({
  type: u8,
  discount: hundredths,
  stages: list(i16, record(AdvanceStageInfo)),
}) {
  get maxStages() {
    return Math.max(0, ...this.stages.map(info => info.stage))
  }

  getStage(stage: number) {
    return this.stages.findLast(info => info.stage === stage)
  }
}

/** The seven advance types. */
export class AdvanceTemplateList extends TemplateList {
  private readonly list = new Map<number, AdvanceTypeTemplate>()
  private readonly starList = new Map<number, Map<number, AdvanceStarInfo>>()

  override parseItem() {
    const info = new AdvanceTypeTemplate().readFrom(this._data)
    this.list.set(info.type, info)
    for (const { stars } of info.stages) {
      for (const star of stars) this.addStarInfo(info.type, star)
    }
  }

  addStarInfo(type: number, star: AdvanceStarInfo) {
    const stars = this.starList.get(type) ?? new Map<number, AdvanceStarInfo>()
    this.starList.set(type, stars.set(star.starIndex, star))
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
    return this.starList.get(type)?.get(starIndex)
  }

  getMaxStage(type: number) {
    return this.list.get(type)?.maxStages ?? 0
  }

  getStageByStar(star: number) {
    return Math.ceil(star / STARS_PER_STAGE)
  }

  getTotalStarByStage(stage: number) {
    return stage * STARS_PER_STAGE
  }

  /** The star within its stage, from 1; 0 before the first. */
  getCurrentStar(starCount: number) {
    return starCount > 0 ? ((starCount - 1) % STARS_PER_STAGE) + 1 : 0
  }

  getCurTotalStar(_stage: number) {
    return STARS_PER_STAGE
  }
}
