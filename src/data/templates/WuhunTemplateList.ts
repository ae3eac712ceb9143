import { i32, wireRecord } from '../../net/wire'
import { propertyList } from '../compactTexts'
import { getGainOfLevel, type LevelRange, sumGains } from '../growthCycle'
import { TemplateList } from './TemplateList'

/** A range of weapon soul levels: the properties that each level adds, and its price. */
export class WuhunTemplateInfo
  extends wireRecord({
    level: i32,
    attList: propertyList,
    needLevel: i32, // unused
    /** A level costs this much copper, times 1 for levels 1 to 7, times 2 for levels 8 to 14, and so on. */
    needCopper: i32,
  })
  implements LevelRange
{
  get lastLevel() {
    return this.level
  }

  get gainsByProperty() {
    return this.attList
  }
}

/** The levels of the weapon soul. Each level raises one of seven properties in turn. */
export class WuhunTemplateList extends TemplateList {
  readonly list: WuhunTemplateInfo[] = []
  readonly levelPerRound = 7
  _propertyTypeList: number[] = [] // the ids of the properties that the levels raise

  override parseItem() {
    this.add(new WuhunTemplateInfo().readFrom(this._data))
  }

  add(info: WuhunTemplateInfo) {
    if (this.list.length === 0) this._propertyTypeList = info.attList.map(({ id }) => id)
    this.list.push(info)
  }

  override finishParse() {
    super.finishParse()
    this.list.sort((a, b) => a.level - b.level)
  }

  /** The range that contains the next level after `level`. */
  getInfoByLevel(level: number) {
    return this.list.find(info => info.level > level)
  }

  /** The amount that a level adds to the property that it raises. */
  getAddPropertyByLevel(nextLevel: number) {
    this.logSearch(nextLevel)
    return getGainOfLevel(this.list, this.levelPerRound, nextLevel)
  }

  getNeedCopperByLevel(nextLevel: number) {
    const info = this.list.find(({ level }) => level >= nextLevel)
    return info && info.needCopper * Math.ceil(nextLevel / this.levelPerRound)
  }

  /** The amounts that all levels up to this one have added, in the order of `_propertyTypeList`. */
  getTotalPropertyByLevel(level: number) {
    return sumGains(this.list, this.levelPerRound, level)
  }

  /** Logs the level, the index of the property that it raises, and the ranges that are searched for it. */
  private logSearch(nextLevel: number) {
    console.log('获取下等级属性', nextLevel)
    console.log('圈序号', (nextLevel - 1) % this.levelPerRound)
    for (const [i, { level }] of this.list.entries()) {
      console.log('当前数据', i, level)
      if (level >= nextLevel) break
    }
  }
}
