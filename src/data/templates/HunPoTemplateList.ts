import { i16, i32, mapped, u8, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { CommonStaticType } from '../CommonStaticType'
import { itemList, numberList } from '../compactTexts'
import { PropertyType } from '../PropertyType'
import { PropertyValue } from '../PropertyValue'
import { TemplateList } from './TemplateList'

/** The combat power of a companion soul begins anew after this many levels. */
const LEVELS_PER_ROUND = 8

/**
 * What a range of levels gives. The table has it as a text such as "100|10|1,40|2,60": a combat power of 100 and 10 more
 * with each level, then the values 40 and 60 for the properties 1 and 2.
 */
const growthText = mapped(
  itemList,
  ([base, step, ...attributes]) => ({
    baseFight: base?.[0] ?? 0,
    perFight: step?.[0] ?? 0,
    attList: attributes.filter(entry => entry.length >= 2).map(([id, value]) => new PropertyValue(id, value)),
  }),
  ({ baseFight, perFight, attList }) => [
    [baseFight],
    [perFight],
    ...attList.map(({ id, value }) => [id, value]),
  ],
)

/**
 * A range of levels that ends with `level`, for companion souls, marriage rings or brotherhood tokens. For a soul,
 * `attList` has the percentages by which its combat power is split among the properties. For a ring or a token, it has
 * what each level adds.
 */
export class HunPoTemplateInfo extends wireRecord({
  level: i32,
  /** The type of the companion, or `sheJiao_marry` for rings and `sheJiao_oath` for tokens. */
  type: u8,
  growth: growthText,
  /** The grade that a ring or token needs for this range. */
  needStarCount: i16,
  /** The item that each level costs, and its count. */
  needItem: numberList,
}) {
  get baseFight() {
    return this.growth.baseFight
  }

  get perFight() {
    return this.growth.perFight
  }

  get attList() {
    return this.growth.attList
  }

  /** The combat power at a level of this range. It restarts with each round of eight levels. */
  getFight(level: number) {
    return this.baseFight + (((level - 1) % LEVELS_PER_ROUND) + 1) * this.perFight
  }
}

/** The levels of companion souls, marriage rings and brotherhood tokens. Rings and tokens are called `xinWu`. */
export class HunPoTemplateList extends TemplateList {
  private readonly list = new Map<number, HunPoTemplateInfo[]>()

  override parseItem() {
    this.add(new HunPoTemplateInfo().readFrom(this._data))
  }

  add(info: HunPoTemplateInfo) {
    addToList(this.list, info.type, info)
  }

  /** The highest level. For a ring or token with a grade (`xinWuType`), the highest level that the grade allows. */
  getMaxLevel(type: number, xinWuType?: number) {
    const isXinWu = type === CommonStaticType.sheJiao_marry || type === CommonStaticType.sheJiao_oath
    let ranges = this.getLevelRanges(type)
    if (isXinWu && xinWuType !== undefined) {
      ranges = ranges.filter(({ needStarCount }) => needStarCount === xinWuType)
    }
    return Math.max(0, ...ranges.map(({ level }) => level))
  }

  getLevelPerRound() {
    return LEVELS_PER_ROUND
  }

  /** The ids of the properties that the levels of a type raise. All ranges of a type have the same ones. */
  getProTypeList(type: number) {
    return [...new Set(this.getLevelRanges(type)[0]?.attList.map(({ id }) => id))]
  }

  getInfoByLevel(type: number, level: number) {
    return this.getLevelRanges(type).find(info => info.level >= level)
  }

  getNeedCountByLevel(type: number, nextLevel: number) {
    return nextLevel > this.getMaxLevel(type) ? 0 : 1
  }

  getFightByLevel(type: number, level: number) {
    if (level <= 0) return 0
    return this.getInfoByLevel(type, level)?.getFight(level) ?? 0
  }

  /** The properties at a level of a companion soul: the combat power, split among the properties of the range. */
  getTotalPropertyByLevel(type: number, level: number) {
    const fight = this.getFightByLevel(type, level)
    const shares = this.getNearestRange(type, level)?.attList
    return new Map(
      shares?.map(({ id, value: percent }) => [id, PropertyType.getProperty(id, (percent * fight) / 100)]),
    )
  }

  /** The properties that the next level of a ring or token adds; null above the highest level. */
  getXinWuAddProperty(type: number, nextLevel: number) {
    if (nextLevel > this.getMaxLevel(type)) return null
    const count = this.getProTypeList(type).length
    const gains = this.getInfoByLevel(type, nextLevel)?.attList.slice(0, count) ?? []
    return new Map(gains.map(({ id, value }) => [id, value]))
  }

  getXinWuNeedCount(type: number, nextLevel: number) {
    if (nextLevel > this.getMaxLevel(type)) return 0
    if (this.getProTypeList(type).length === 0) return 0
    return this.getInfoByLevel(type, nextLevel)?.needItem[1] ?? 0
  }

  /** The properties that all levels of a ring or token have added so far. */
  getXinWuTotalProperty(type: number, level: number) {
    const ids = this.getProTypeList(type)
    const totals = new Map(ids.map(id => [id, 0]))
    let previousLevel = 0
    for (const range of this.getLevelRanges(type)) {
      const levelsInRange = Math.max(0, Math.min(level, range.level) - previousLevel)
      for (const { id, value } of range.attList.slice(0, ids.length)) {
        totals.set(id, (totals.get(id) ?? 0) + levelsInRange * value)
      }
      previousLevel = range.level
    }
    return totals
  }

  /** The range that contains a level, or the nearest range if none does. */
  private getNearestRange(type: number, level: number) {
    const ranges = this.getLevelRanges(type)
    if (level <= 0) return ranges[0]
    return this.getInfoByLevel(type, level) ?? ranges.at(-1)
  }

  private getLevelRanges(type: number) {
    return this.list.get(type) ?? []
  }
}
