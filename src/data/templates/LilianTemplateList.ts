import { i16, i32, wireRecord } from '../../net/wire'
import { propertyList } from '../compactTexts'
import { getGainOfLevel, type LevelRange, sumGains } from '../growthCycle'
import { TemplateList } from './TemplateList'

/** A range of daily activity levels: the properties that each level adds, and its price in activity points. */
export class LilianTemplateInfo
  extends wireRecord({
    maxLevel: i16,
    addAtts: propertyList,
    needLilian: i32,
  })
  implements LevelRange
{
  get lastLevel() {
    return this.maxLevel
  }

  get gainsByProperty() {
    return this.addAtts
  }
}

/**
 * The daily activity levels, which players buy with activity points. Each level raises one of six properties in turn.
 */
export class LilianTemplateList extends TemplateList {
  readonly list: LilianTemplateInfo[] = []
  readonly levelPerRound = 6
  proTypeList: number[] = [] // the ids of the properties that the levels raise

  override parseItem() {
    const info = new LilianTemplateInfo().readFrom(this._data)
    if (this.list.length === 0) this.proTypeList = info.addAtts.map(({ id }) => id)
    this.list.push(info)
  }

  override finishParse() {
    super.finishParse()
    this.list.sort((a, b) => a.maxLevel - b.maxLevel)
  }

  /** The range that contains the next level after `level`. */
  getInfoByLevel(level: number) {
    return this.list.find(({ maxLevel }) => maxLevel > level)
  }

  /** The amount that a level adds to the property that it raises. */
  getAddPropertyByLevel(nextLevel: number) {
    return getGainOfLevel(this.list, this.levelPerRound, nextLevel)
  }

  /** The amounts that all levels up to this one have added, in the order of `proTypeList`. */
  getTotalPropertyByLevel(level: number) {
    return sumGains(this.list, this.levelPerRound, level)
  }
}
